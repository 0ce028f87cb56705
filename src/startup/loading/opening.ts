import { preloadScreen, ViewKeys } from "#framework";
import { TITLE_SCENE } from "../scene/TitleScene";

/** The first start of the application, as the player lives through it. */
export const opening = {
  /** When it began, until the first loading has taken it. The player's patience counts from there. */
  at: null as number | null,

  /** Sends for the first pictures, while the page itself is still being made. */
  begin(at: number): void {
    opening.at = at;
    void preloadScreen(ViewKeys.LoadingView);
    void preloadScreen(TITLE_SCENE);
  },
};
