import type { Pose } from "./figure";
import { type Motion, valuesOf } from "./motion";
import { INK } from "./palette";

/** The name of the shadow's bone, slot and attachment. */
export const SHADOW = "shadow";

/** A figure's size, in the units of its skeleton. */
export interface Bulk {
  /** The width of its shadow while it stands. */
  width: number;
  /** The width of its shadow while it lies. */
  length: number;
}

export const SHADOW_BODY = `<ellipse rx="80" ry="14" fill="${INK}" opacity=".42"/>`;

/** A jump of this height halves the shadow. */
const HALVING_HEIGHT = 260;

/** The shadow stays on the ground: it follows a lunge, shrinks below a jump and stretches under a fall. */
export function withShadow(motion: Motion, { width, length }: Bulk): Motion {
  const shadowOf = (pose: Pose) => {
    const { r, x, y } = valuesOf(pose["root"]);
    const lean = Math.sin((r * Math.PI) / 180);
    const lying = Math.abs(lean);
    const size = 1 / (1 + (Math.max(0, -y) * (1 - lying)) / HALVING_HEIGHT);
    return { x: x + lean * length * 0.45, sx: size * (1 + lying * (length / width - 1)), sy: size };
  };
  return {
    ...motion,
    keys: motion.keys.map(([time, pose, ease]) => [time, { ...pose, [SHADOW]: shadowOf(pose) }, ease]),
  };
}
