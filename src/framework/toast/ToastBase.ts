import { Component } from "#engine";

/** One kind of toast. `ToastService` owns its life; the static `prefabPath` names its prefab in "resources". */
export abstract class ToastBase extends Component {
  static prefabPath = "";

  /** Once, right after the toast has been placed. */
  abstract init(message: string): void;
  /** Before a newer toast of this height joins. */
  abstract onBeforeNewEnqueued(height: number): void;
  /** Once a frame, from the toast's first one on. */
  abstract tick(dt: number): void;
  abstract isEnd(): boolean;
}
