/*
 * Keeps one dot node in step with the ids of a badge. While enabled, the badge is enrolled with
 * `RedDotService`, which calls `refresh` when one of its ids changes; `refresh` asks the store and
 * assigns `show`, which switches the dot or starts loading it. The wanted state lives in `isShown`
 * apart from the node, because it can change before the dot exists.
 */
import { Component, type GameNode, isValid, registerComponent } from "#engine";
import { Context } from "../Context";
import { EventTrigger } from "../events/EventTrigger";
import { ResUtil } from "../loading/ResUtil";
import { RedDotService } from "./RedDotService";

/** A badge that shows its dot while any of its ids is lit. */
export class RedDot extends Component {
  /**
   * `registerComponent` below lists this field by name, so a renaming has to change both.
   */
  _types: number[] = [];
  /** Prefabs switch it off to bind a dot of their own. A badge without one loads the shared dot either way. */
  autoLoad = true;
  redDotNode: GameNode | null = null;

  private isShown = false;
  private isloading = false;

  get types(): number[] {
    return this._types;
  }

  set types(types: number[]) {
    this._types = types;
    EventTrigger.dispatch("RedDotRefresh", types);
  }

  /** Call `refresh` afterwards. */
  addEvent(types: readonly number[]): void {
    // Extends the held array in place, which is the caller's own if it came through the `types`
    // setter; `removeEvent` makes a new one.
    for (const type of types) if (!this._types.includes(type)) this._types.push(type);
    EventTrigger.dispatch("RedDotRefresh", this._types);
  }

  /** Call `refresh` afterwards. */
  removeEvent(types: readonly number[]): void {
    this._types = this._types.filter((type) => !types.includes(type));
    EventTrigger.dispatch("RedDotRefresh", this._types);
  }

  refresh(): void {
    this.show = Context.requireService(RedDotService).redDotState(this._types);
  }

  get show(): boolean {
    return this.isShown;
  }

  /**
   * A badge that was never lit loads nothing. During a load only `isShown` changes, and `loadDot`
   * reads it at the end.
   */
  set show(isShown: boolean) {
    this.isShown = isShown;
    if (this.redDotNode) this.redDotNode.active = isShown;
    else if (isShown && !this.isloading) this.loadDot();
  }

  override onLoad(): void {
    if (this.redDotNode) this.redDotNode.active = false;
  }

  override onEnable(): void {
    // Enrolling also refreshes at once, which catches up with changes made while the badge was
    // disabled.
    Context.requireService(RedDotService).on(this);
    this.after(0, this.applyState);
  }

  override onDisable(): void {
    Context.requireService(RedDotService).off(this);
    // Only the node goes dark: `isShown` keeps the last state.
    if (this.redDotNode) this.redDotNode.active = false;
  }

  /**
   * An arrow function, so that it keeps `this` when handed to `after`.
   */
  private readonly applyState = (): void => {
    if (this.redDotNode) this.redDotNode.active = this.isShown;
  };

  private async loadDot(): Promise<void> {
    this.isloading = true;
    try {
      const prefab = await ResUtil.loadBundleRes("common", "prefab/redDot", "prefab");
      // The badge may have been destroyed during the wait.
      if (!isValid(this)) return;
      const dot = prefab.create();
      dot.active = this.isShown;
      this.node.add(dot);
      this.redDotNode = dot;
    } catch (error) {
      console.error("[RedDot] Failed to load red dot prefab", error);
    } finally {
      // Cleared after a failure too, so the next time `show` is set to true the load is tried
      // again.
      this.isloading = false;
    }
  }
}

registerComponent("RedDot", RedDot, ["_types", "autoLoad", "redDotNode"]);
