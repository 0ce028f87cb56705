import { FLAME_FRAMES, flameFrame } from "#art/flame";
import type { MadePicture, Recipe } from "#recipe";

const TURN = 0.5;

/** Steps through all pictures of the flame, beginning with one of them. */
function steps(first: number): [time: number, value: string][] {
  return Array.from({ length: FLAME_FRAMES }, (_, step) => [
    (step * TURN) / FLAME_FRAMES,
    `ui:MainView/texture/flame_${(first + step) % FLAME_FRAMES}`,
  ]);
}

/** The fire of the hall: the node that plays the clip is one brazier's flame, its child "right" the other's, out of step. */
const flames: Recipe = () => {
  const made: Record<string, MadePicture> = {};
  for (let frame = 0; frame < FLAME_FRAMES; frame++) made[`texture/flame_${frame}`] = flameFrame(frame);
  return {
    ...made,
    huoyan: {
      kind: "clip",
      clip: {
        duration: TURN,
        loop: true,
        tracks: [
          { node: "", field: "frame", keys: steps(0) },
          { node: "right", field: "frame", keys: steps(3) },
        ],
      },
    },
  };
};

export default flames;
