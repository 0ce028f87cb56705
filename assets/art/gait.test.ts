/*
 * Checks that run clips fit the movement speeds in the data tables. For each model it plays "run"
 * on a headless engine, follows the sole of one foot through the skeleton's drawn frames, and adds
 * up the time in which that sole moves backwards as fast as the unit would advance.
 */
import { expect, test } from "vitest";
import { UNIT_SPINE_SCALE } from "#battle/world/nodes/unitPrefab";
import { BattleAttributeId } from "#data";
import { shippedTables } from "#data/tables/shippedTables";
import { assets, GameNode, Skeleton, scenes } from "#engine";
import { startHeadless } from "#engine/headless";
import { drawing } from "./drawing";

const STEP = 1 / 120;
/** Pixels per second; without a gait it is some hundred. */
const SLIP = 15;

// Model, its table, the start of the foot's frame name, which is also its drawing, and the y of
// the sole in that drawing.
test.each([
  ["role/juese001", "base_hero", "hero-a/shoe", 46],
  ["enemy/xiaoguai001", "base_monster", "imp/leg", 58],
  ["enemy/xiaoguai005", "base_monster", "guard/shoe", 48],
  ["enemy/boss001", "base_monster", "colossus/leg", 190],
] as const)(
  "at the speed of its table row, %s keeps a foot planted for a good part of a step",
  async (model, table, foot, soleY) => {
    const game = await startHeadless();
    const row = await shippedTables().readOne(table, "model_id", model.split("/")[1]);
    const [, speed] = row!.init_attr.find(([id]) => id === BattleAttributeId.MoveSpeed)!;
    const node = new GameNode();
    scenes.root!.add(node);
    const skeleton = node.addComponent(Skeleton);
    skeleton.data = await (await assets.loadBundle("battle")).load(`spine/${model}/skeleton`, "skeleton");
    const { duration } = skeleton.play("run", true).animation;

    const [left, top, width, height] = drawing(`figures/${foot}`).view;
    const soleX = () => {
      const { frames, matrices, count } = skeleton.picture!;
      // The last match is the foot drawn in front; each frame owns six matrix numbers. Without a
      // match the index is negative, the result is NaN and the test fails.
      const at = frames.slice(0, count).findLastIndex(({ name }) => name.startsWith(foot)) * 6;
      // The matrix maps a unit square whose y runs upwards, hence the `1 -`. The point taken is x
      // 0 of the drawing at the height of the sole.
      const x = (matrices[at] * -left) / width + matrices[at + 2] * (1 - (soleY - top) / height) + matrices[at + 4];
      return x * UNIT_SPINE_SCALE;
    };
    let planted = 0;
    for (let time = 0; time < duration; time += STEP) {
      const before = soleX();
      await game.step(STEP);
      // A planted sole moves at minus `speed`, so the sum is near 0; a slip of 15 is an eighth of
      // a pixel per step.
      if (Math.abs((soleX() - before) / STEP + speed) < SLIP) planted += STEP;
    }
    expect(planted / duration).toBeGreaterThan(0.25);
  },
);
