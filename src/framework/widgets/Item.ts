import { Component, registerComponent } from "#engine";

/** Base of the component on the root of every list cell. */
export abstract class Item<T extends object = object> extends Component {
  /**
   * Shows one entry. The cell may get another one before an asynchronous `init` has ended, so ask a `LatestOnly` after
   * each wait.
   */
  init(_data: T): void | Promise<void> {
    throw new Error("Method not implemented.");
  }
}

registerComponent("Item", Item);
