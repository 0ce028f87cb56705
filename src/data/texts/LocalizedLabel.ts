import { Component, Label, RichText, registerComponent } from "#engine";
import { EventTrigger, GameEvent } from "#framework";
import { LocalizationService, type TextParams } from "./LocalizationService";

/** Keeps the text of its node's label in the chosen language. Without a key the authored text stays. */
export class LocalizedLabel extends Component {
  key = "";
  /** Such as "n=5,color=red". */
  params = "";

  override onLoad(): void {
    this.refresh();
    EventTrigger.on(GameEvent.LanguageChanged, this.refresh, this);
  }

  refresh(): void {
    if (!this.key) return;
    const text = LocalizationService.t(this.key, parseParams(this.params));
    const label = this.node.getComponent(Label);
    if (label) label.text = text;
    const richText = this.node.getComponent(RichText);
    if (richText) richText.text = text;
  }
}

registerComponent("LocalizedLabel", LocalizedLabel, ["key", "params"]);

function parseParams(text: string): TextParams {
  const params: TextParams = {};
  for (const piece of text.split(",")) {
    const sign = piece.indexOf("=");
    if (sign <= 0) continue;
    const value = piece.slice(sign + 1).trim();
    // Numbers are shown in their shortest form: "05" as 5.
    params[piece.slice(0, sign).trim()] = Number.isFinite(Number(value)) ? Number(value) : value;
  }
  return params;
}
