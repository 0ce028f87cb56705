import { ViewLoadingUIBase } from "./ViewLoadingUIBase";

/** An overlay without a picture, for a game that brings none of its own. */
export class DefaultViewUILoading extends ViewLoadingUIBase {
  updateProgress(value: number): void {
    console.warn(`[DefaultViewUILoading] Loading... ${Math.floor(value * 100)}%`);
  }
}
