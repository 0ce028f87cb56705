// Lengths are in the drop layer's units, times in seconds.

/** Idle drop nodes kept for reuse. */
export const POOL_CAPACITY = 32;
/** Longest extra delay of a piece after the one before it. */
export const DROP_INTERVAL_MAX = 0.15;
/** A piece lands at most this far to either side of the monster. */
export const POP_JITTER_X = 60;
export const POP_PEAK_H = 120;
export const POP_DURATION = 0.45;
/** The rest on the ground. */
export const STILL_TIME = 1;
export const FLY_DURATION = 0.45;
/** The last part of the flight, in which the piece fades. */
export const FLY_FADE_RATIO = 0.4;
export const TARGET_PULSE_SCALE = 1.5;
export const TARGET_PULSE_DURATION = 0.5;
/** The part of the pulse in which the target grows. */
export const TARGET_PULSE_GROW_RATIO = 0.45;
