/** The two pages: a line of headings, and a list below it. */
export const HEADING_Y = 360;
export const LIST = { y: -28, width: 640, height: 720 };

/** How far the middle of each track lies from the rail of levels. */
export const TRACK_X = 184;
