import { Component, isValid, registerComponent } from "#engine";
import { UIKey } from "#framework";

export const TITLE_SCENE = new UIKey("Loading/TitleScene", "resources");

/** The scenery behind the first screens. A screen takes it over from the one before as it stands, so that nothing jumps. */
export class TitleScene extends Component {
  private static current: TitleScene | null = null;

  override onLoad(): void {
    const before = TitleScene.current;
    TitleScene.current = this;
    if (!before || !isValid(before.node)) return;
    this.node.destroyChildren();
    for (const part of [...before.node.children]) this.node.add(part);
  }

  override onDestroy(): void {
    if (TitleScene.current === this) TitleScene.current = null;
  }
}

registerComponent("TitleScene", TitleScene);
