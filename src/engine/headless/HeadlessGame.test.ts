/*
 * Checks the headless game through the engine's public interface: the order of events inside one
 * step, the reporting of a failing hook, and simulated input. Each test starts its own game, whose
 * first frame has already run at time 0.
 */
import { expect, test } from "vitest";
import { Box, Component, clock, EditBox, engine, GameNode, keys, Slider, scenes, timers } from "..";
import { startHeadless } from ".";

test("a step passes the time, fires timers in their order, then runs the frame around continuations", async () => {
  const game = await startHeadless({ nowMs: 5000 });
  const log: string[] = [];
  class Watcher extends Component {
    override update(): void {
      log.push("update");
    }
  }
  scenes.root!.addComponent(Watcher);
  engine.opened.once(() => {
    log.push("opened");
    Promise.resolve().then(() => log.push("continued"));
  });
  timers.after(12, () => log.push(`later ${clock.now()}`));
  timers.after(4, () => {
    log.push(`early ${clock.now()}`);
    timers.after(0, () => log.push(`nested ${clock.now()}`));
  });

  await game.step(0.016);

  // The clock stops at 4 ms, where the nested timer of 0 ms is already due and fires before time
  // moves on to 12 ms. The frame opens only at 16 ms.
  expect(log).toEqual(["early 5004", "nested 5004", "later 5012", "opened", "continued", "update"]);
  expect(clock.now()).toBe(5016);
});

test("an error in a hook rejects the step once, and the game goes on", async () => {
  const game = await startHeadless();
  class Faulty extends Component {
    override start(): void {
      throw new Error("broken start");
    }
  }
  scenes.root!.addComponent(Faulty);
  await expect(game.step()).rejects.toThrow("broken start");
  await game.run(1);
  // The 60 frames of `run` would have rejected on a second error, so the failed `start` was not
  // tried again.
  expect(game.errors).toHaveLength(1);
  expect(scenes.at("UI")).toBeInstanceOf(GameNode);
});

test("a finger, a keyboard and a window move the game as they do in a browser", async () => {
  const game = await startHeadless();
  const canvas = scenes.at("UI")!;
  const log: unknown[] = [];
  const slider = new GameNode("slider").addComponent(Slider);
  const editBox = new GameNode("name").addComponent(EditBox);
  slider.node.ensureComponent(Box).setSize(200, 20);
  editBox.node.y = 100;
  for (const { node } of [slider, editBox]) canvas.add(node);
  slider.node.on("end", (e) => log.push(e.target.name));
  slider.slid.on(({ progress }) => log.push(progress));
  editBox.ended.on(({ text }) => log.push(text));
  keys.down.on((key) => log.push(key));

  // Input acts at once, without a step. A tap in the middle gives 0.5; the ratio 0.25 touches
  // (0.25 - 0.5) * 200 = -50, so 50 units left of the middle.
  game.tap(slider.node);
  game.slide(slider, 0.25);
  game.type(editBox, "Ember");
  game.key("Escape");
  game.resize(720, 1500);

  expect(log).toEqual([0.5, "slider", 0.25, "slider", "Ember", "Escape"]);
  expect(canvas.ensureComponent(Box).height).toBe(1500);
  slider.node.active = false;
  expect(() => game.tap(slider.node)).toThrow("not shown");
});
