/** Holds the running code and the first bundles, so an update of it takes a restart. */
export const MAIN_PACKAGE = "build-in";

/** The game's code: one file, so that it can lie in any search path by itself. */
export const MAIN_SCRIPT = "game.js";

/** The bundles that are packages of their own, in the order of their update. */
export const REMOTE_SUB_BUNDLES: readonly string[] = ["audio", "battle", "common", "config", "ui"];

export const PACKAGES: readonly string[] = [...REMOTE_SUB_BUNDLES, MAIN_PACKAGE];
