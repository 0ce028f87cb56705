import type { SlowMotionSegment } from "#battle/world";

// Distances are in the enemy layer's units. The hero starts at x 0.

/** The centre of the first room. */
export const FIRST_WAVE_TRIGGER_DIST = 120;
/** From the centre of one room to that of the next. */
export const WAVE_INTERVAL_PX = 400;
/** A room is as wide as the screen, or this wide when the screen has no size. */
export const ROOM_WIDTH_FALLBACK = 720;

/** How far beyond the edge of the screen monsters appear. */
export const RIGHT_SPAWN_OUTER_OFFSET = 200;
export const LEFT_SPAWN_OUTER_OFFSET = 100;
/** A further step outwards for each `sideIndex`. */
export const SPAWN_SPREAD_X = 50;
/** The chase monster appears this far behind the hero. */
export const STAGE_EXTRA_MONSTER_LEFT_OFFSET = 720;

/** The pause between two spawns, in battle time. */
export const MONSTER_ACTIVATE_INTERVAL_MIN_SEC = 0.15;
export const MONSTER_ACTIVATE_INTERVAL_MAX_SEC = 0.65;
export const MAX_ALIVE_MONSTERS_PER_WAVE = 10;

/** Real time from the last clear to the win or the chase prompt. */
export const WIN_RESULT_DELAY_SEC = 3;
export const BOSS_CLEAR_SLOW_MOTION_SEQUENCE: readonly SlowMotionSegment[] = [
  { scale: 0.1, durationSec: 0.8 },
  { scale: 0.3, durationSec: 0.5 },
];
