/** The update server as the release knows it. */
export const UPDATE_URL = "https://updates.test";

/** Where the stand-in shell answers in its place. */
export const UPDATES_PATH = "/updates";
