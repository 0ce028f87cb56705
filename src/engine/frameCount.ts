/** The current frame number. Whatever starts in frame N first advances in frame N + 1. */
export const frameCount = { value: 0 };
