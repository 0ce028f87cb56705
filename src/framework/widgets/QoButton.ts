/*
 * Adds vibration to the engine's button: a click on the node looks up the Vibrator service at that
 * moment and asks it for the chosen kind, or does nothing when there is no such service.
 */
import { Button, registerComponent } from "#engine";
import { Context } from "../Context";
import { Vibrator } from "../ports";

export enum ClickVibrateType {
  None = "None",
  Short = "Short",
  Long = "Long",
}

/** A button that can make the device vibrate at each click. */
export class QoButton extends Button {
  vibrateType = ClickVibrateType.None;

  override onLoad(): void {
    super.onLoad();
    this.node.on("click", this.onButtonClick, this);
  }

  override onDestroy(): void {
    // Must name the same method and target as `on`, or the listener would stay.
    this.node.off("click", this.onButtonClick, this);
    super.onDestroy();
  }

  onButtonClick(): void {
    if (this.vibrateType === ClickVibrateType.Short) Context.getService(Vibrator)?.vibrateShort();
    if (this.vibrateType === ClickVibrateType.Long) Context.getService(Vibrator)?.vibrateLong();
  }
}

registerComponent("QoButton", QoButton, ["vibrateType"]);
