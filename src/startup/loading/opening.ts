import { preloadScreen, UIKey, ViewKeys } from "#framework";
import { TITLE_SCENE } from "../scene/TitleScene";

export const LAUNCH_SCENE = "game";

/** The first start of the application, as the player lives through it. */
export const opening = {
  /** When it began, until the first loading has taken it. The player's patience counts from there. */
  at: null as number | null,

  /** Sends for the launch scene and the first pictures, while the page itself is still being made. */
  begin(at: number): void {
    opening.at = at;
    void preloadScreen(ViewKeys.LoadingView);
    void preloadScreen(TITLE_SCENE);
    void preloadScreen(new UIKey(LAUNCH_SCENE, "main"));
  },
};
