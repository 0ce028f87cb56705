/*
 * Checks the banner for combat power from the first load to its removal, by running the game
 * between calls and reading labels, background and children.
 */
import { expect, test } from "vitest";
import { Label, Sprite, scenes } from "#engine";
import { startLobby } from "#test/lobby";
import { FightUpdateService } from "./FightUpdateService";

test("only the newest change from before the banner was there is shown; a further one turns it around", async () => {
  const { game } = await startLobby();
  const banner = new FightUpdateService();
  banner.show(1, 2);
  banner.show(100, 250);
  await game.run(0.2);
  const root = scenes.at("UI/UIFightUpdateRoot")!;
  const node = root.children[0]!;
  const shown = () => [
    ...["tipLabel", "currFight", "changeFight"].map((name) => node.findByPath(name)!.getComponent(Label)!.text),
    node.findByPath("bg")!.getComponent(Sprite)!.frame!.name,
  ];
  // One second in all: the 0.6 seconds of counting are over, the 1.5 of the banner are not.
  await game.run(0.8);
  expect(shown()).toEqual(["战力提升", "250", "+150", "img_tisheng1"]);
  banner.show(250, 200);
  // An unchanged value is ignored, so the fall stays on show.
  banner.show(200, 200);
  await game.run(1);
  expect(shown()).toEqual(["战力下降", "200", "-50", "img_jiangdi1"]);
  expect(root.children).toEqual([node]);
  await game.run(0.6);
  expect(root.children).toEqual([]);
  banner.destroy();
});
