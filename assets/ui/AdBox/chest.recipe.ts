import { CHEST_BODY, CHEST_LID, CHEST_TREASURE, wingedChest } from "#art/chest";
import { type Box, document } from "#art/drawing";
import type { Motion } from "#art/motion";
import { PartPictures, type SlotPlan, skeleton } from "#art/skeleton";
import type { Recipe } from "#recipe";

const PARTS: Record<string, { view: Box; body: string }> = {
  treasure: { view: [-100, -164, 200, 90], body: CHEST_TREASURE },
  body: { view: [-102, -104, 204, 112], body: CHEST_BODY },
  lid: { view: [-106, -82, 212, 94], body: CHEST_LID },
};

/** It can hardly hold what is inside: a shake, a jump, and the lid springs open for a moment. */
const idle: Motion = {
  length: 1.6,
  keys: [
    [0, {}],
    [0.5, {}, "linear"],
    [0.56, { root: { r: -3 } }, "soft"],
    [0.63, { root: { r: 3 } }, "soft"],
    [0.7, { root: { r: -2 } }, "soft"],
    [0.8, { root: { sy: 0.88, sx: 1.06 } }, "out"],
    [0.96, { root: { y: -26, sy: 1.06, sx: 0.97 }, lid: { y: -40, r: -7 } }, "out"],
    [1.14, { root: { sy: 0.92, sx: 1.04 }, lid: { y: -14, r: 3 } }, "in"],
    [1.26, { root: { sy: 1.02 }, lid: { y: 0 } }, "in"],
    [1.6, {}, "soft"],
  ],
};

const chest: Recipe = () => {
  const pictures = Object.fromEntries(
    Object.entries(PARTS).map(([name, { view, body }]) => [
      name,
      { svg: document(view, body), width: view[2], height: view[3] },
    ]),
  );
  const slots = Object.entries(PARTS).map(
    ([name, { view }]): SlotPlan => ({ name, joint: name, shown: name, attachments: { [name]: { path: name, view } } }),
  );
  const joints: Record<string, [string, number, number, number]> = {
    treasure: ["root", 0, 30, 0],
    body: ["root", 0, 0, 0],
    lid: ["root", 0, -90, 0],
  };
  return {
    "chest/skeleton": skeleton(joints, slots, {
      motions: { idle },
      pictures: new PartPictures(undefined, pictures),
      rootScale: 1,
    }),
    "texture/box": wingedChest(96),
  };
};

export default chest;
