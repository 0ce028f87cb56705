import { rig, type Turn } from "./figure";
import type { Motion } from "./motion";

/** How a figure's legs carry it. Lengths are in the figure's units. */
export interface Gait {
  figure: string;
  /** How far the ground moves below the figure in a second. */
  speed: number;
  /** The part of a cycle in which a foot is on the ground. */
  stance: number;
  /** How high a foot swings. */
  lift: number;
  /** For a leg drawn in one piece with its foot: from the hip to the sole, and from there to heel and toe. */
  rigid?: { length: number; heel: number; toe: number };
}

const DEGREES = 180 / Math.PI;
/** A swinging foot goes on backwards at first and reaches ahead of its landing, by this part of half a stride. */
const FOLLOW_THROUGH = 0.4;
/** Degrees by which the toes point down after leaving the ground. */
const TOE_OFF = 46;
/** A rigid leg would stand on its toes; it makes only this part of a stride by turning, and the rest from the hip. */
const RIGID_TURN = 0.65;
/** A running figure is seen more from the side: its hips close by this part, so that both strides look alike. */
const HIP_TURN = 0.7;

/**
 * Gives a looping motion legs whose planted foot moves exactly with the ground. The near foot is below its hip a
 * quarter into the cycle, the far one at three quarters.
 */
export function withGait(gait: Gait, motion: Motion): Motion {
  return { ...motion, paths: { ...legPaths(gait, motion.length, "r"), ...legPaths(gait, motion.length, "l") } };
}

function legPaths(gait: Gait, cycle: number, side: "r" | "l"): Motion["paths"] {
  const { joints } = rig(gait.figure);
  const { rigid } = gait;
  const [leg, shoe] = [`leg-${side}`, `shoe-${side}`];
  const [, hipX, , legRest] = joints[leg];
  const length = rigid?.length ?? joints[shoe][2];
  const stepAt = (time: number) => step(gait, cycle, time / cycle - (side === "r" ? 0.25 : 0.75));
  const angleOf = (ahead: number) => -Math.asin((ahead * (rigid ? RIGID_TURN : 1)) / length);

  const legPath = (time: number): Turn => {
    const { ahead, lift } = stepAt(time);
    const angle = angleOf(ahead);
    const tilt = rigid ? Math.sin(angle) * (angle > 0 ? rigid.toe : -rigid.heel) : 0;
    const y = length * (Math.cos(legRest / DEGREES) - Math.cos(angle)) - tilt - lift;
    return { r: angle * DEGREES - legRest, x: ahead + length * Math.sin(angle) - hipX * HIP_TURN, y };
  };
  const shoePath = (time: number): Turn => {
    const { ahead, toeOff } = stepAt(time);
    return toeOff - angleOf(ahead) * DEGREES - joints[shoe][3];
  };
  return rigid ? { [leg]: legPath } : { [leg]: legPath, [shoe]: shoePath };
}

/** @param phase in cycles since the middle of a stance */
function step({ speed, stance, lift }: Gait, cycle: number, phase: number) {
  const reach = (speed * cycle * stance) / 2;
  const sinceLanding = (phase + stance / 2 + 1) % 1;
  if (sinceLanding <= stance) return { ahead: reach * (1 - (2 * sinceLanding) / stance), lift: 0, toeOff: 0 };
  const swing = ((sinceLanding - stance) / (1 - stance)) * Math.PI;
  return {
    ahead: -reach * (Math.cos(swing) + FOLLOW_THROUGH * Math.sin(2 * swing)),
    lift: lift * Math.sin(swing),
    toeOff: TOE_OFF * Math.sin(swing) * (0.4 + Math.cos(swing)),
  };
}
