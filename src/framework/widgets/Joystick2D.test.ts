/*
 * Drives a Joystick2D with simulated touches in a headless game, once per mode, and reads the
 * knob's offset after each move. Press, moves, release and destroy build on one another, so their
 * order matters.
 */
import { expect, test } from "vitest";
import { Box, GameNode, scenes } from "#engine";
import { startHeadless } from "#engine/headless";
import { Joystick2D, JoystickType } from "./Joystick2D";

/** The base stands in the middle of the screen; the stick acts 140 below the finger. */
test.each([
  [JoystickType.FOLLOW, [100, 0], { x: 30, y: 40 }, { x: 135, y: 0 }],
  [JoystickType.FIXED, [0, 0], { x: 130, y: 40 }, { x: 135, y: 0 }],
])("in mode %d the knob follows the finger within its circle", async (mode, base, near, far) => {
  const game = await startHeadless();
  const [touchArea, main, stick] = ["touchArea", "main", "stick"].map((name) => new GameNode(name));
  touchArea.add(main);
  main.add(stick);
  touchArea.ensureComponent(Box).setSize(720, 1280);
  const joystick = Object.assign(touchArea.addComponent(Joystick2D), { mode, touchArea, main, stick, radius: 140 });
  scenes.at("UI")!.add(touchArea);

  // The finger at (460, 780) counts as (460, 640), which is (100, 0) from the middle.
  game.press(460, 780);
  expect([main.x, main.y]).toEqual(base);
  game.move(490, 820);
  expect(joystick.getJoystickInfo()).toEqual(near);
  // The FIXED offset (130, 40) is about 136 long, so the radius shrinks only after it was checked.
  joystick.radius = 135;
  game.move(700, 780);
  expect(joystick.getJoystickInfo()).toEqual(far);
  game.release();
  expect([main.x, stick.x]).toEqual([0, 0]);
  touchArea.destroy();
  await game.step();
  expect(Joystick2D.instance).toBeNull();
});
