/*
 * Checks through the list of changed nodes that a material notifies just the sprites wearing it.
 */
import { expect, test } from "vitest";
import { changed, GameNode, Material, Sprite, scenes } from "..";
import { Shader } from "../assets/kinds";
import { startHeadless } from "../headless";

test("whatever wears a material is drawn anew when a value of it changes, and only then", async () => {
  const game = await startHeadless();
  const flash = new Material(new Shader("spine-flash-white"));
  const [worn, former] = ["worn", "former"].map((name) => new GameNode(name).addComponent(Sprite));
  for (const sprite of [worn!, former!]) {
    scenes.root!.add(sprite.node);
    sprite.material = flash;
  }
  former!.material = Material.GREY;
  // Empties `changed` of what the setup left there, so that the next entry can come only from
  // `flash`.
  await game.step();

  flash.set("flashIntensity", 0.5);
  expect([changed.length, changed[0]]).toEqual([1, worn!.node]);
  await game.step();
  // Setting an equal value returns before the signal is emitted.
  flash.set("flashIntensity", 0.5);
  expect(changed.length).toBe(0);
});
