import { Component, registerComponent, stopTweens, tween } from "#engine";

/** Lets its node come up from below each time it is shown, such as the shield of the chosen tab. */
export class RiseIn extends Component {
  /** Design units. */
  distance = 28;
  sec = 0.16;

  private home = 0;

  override onLoad(): void {
    this.home = this.node.y;
  }

  override onEnable(): void {
    const { node, home } = this;
    stopTweens(node);
    node.y = home - this.distance;
    tween(node, [{ to: { y: home }, sec: this.sec, ease: "cubicOut" }]);
  }
}

registerComponent("RiseIn", RiseIn, ["distance", "sec"]);
