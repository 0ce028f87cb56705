/** The number of the present frame. Whatever starts in frame N gains time from frame N + 1 on. */
export const frameCount = { value: 0 };
