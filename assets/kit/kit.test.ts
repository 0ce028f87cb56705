import { expect, test } from "vitest";
import { assets, Sprite, scenes } from "#engine";
import { startHeadless } from "#engine/headless";
import "#framework";
import { buildAssets } from "#tools/assets/build";

test("a composed screen answers fingers: tabs change, buttons go down, rows scroll", async () => {
  const { folder, errors } = await buildAssets({ log: () => {} });
  expect(errors.filter((error) => error.startsWith("develop:"))).toEqual([]);

  const game = await startHeadless({ assets: folder });
  const develop = await assets.loadBundle("develop");
  const screen = (await develop.load("kitScreen", "prefab")).create();
  scenes.at("UI")!.add(screen);
  await game.run(0.3);

  const marks = () => ["one", "two", "three"].map((name) => screen.findByPath(`tab/${name}/mark`)!.shown);
  expect(marks()).toEqual([true, false, false]);
  game.tap(screen.findByPath("tab/three")!);
  await game.run(0.3);
  expect(marks()).toEqual([false, false, true]);

  const button = screen.findByName("btn_guanbi")!;
  const skin = () => button.getComponent(Sprite)!.frame!.name;
  game.press(button.worldX, button.worldY);
  await game.run(0.1);
  expect([skin(), button.scaleX]).toEqual(["close-down", 0.96]);
  game.release();
  await game.run(0.3);
  expect([skin(), button.scaleX]).toEqual(["close", 1]);

  const rows = screen.findByPath("ScrollView/view/content")!;
  const before = rows.y;
  const { worldX, worldY } = screen.findByPath("ScrollView")!;
  game.press(worldX, worldY);
  for (let y = 0; y <= 80; y += 20) {
    game.move(worldX, worldY + y);
    await game.step();
  }
  expect(rows.y).toBeGreaterThan(before + 40);
});
