/*
 * Draws a relic cell from its table row and the player's record of it, and passes a tap back
 * through the callback in the data. Name, marks and icon settings are set at once, while the
 * attribute lines follow after an asynchronous lookup. A null record means not found, which greys
 * the icon and the name.
 */
import { AttributeItem, BundleName, describeAttributes } from "#data";
import {
  Button,
  type Color,
  type GameNode,
  type Label,
  Material,
  registerComponent,
  type Sprite,
  WHITE,
} from "#engine";
import { fillItems, Item, LatestOnly, loadPicture } from "#framework";
import { RelicState, type RelicsItemData } from "./RelicsModel";

const UNFOUND_ICON_COLOR: Color = { r: 110, g: 110, b: 110, a: 255 };

/** One relic: locked, waiting for its activation, or active. */
export class RelicsItem extends Item<RelicsItemData> {
  static readonly HAS_RELIC_NAME_COLOR: Color = { r: 244, g: 213, b: 186, a: 255 };
  static readonly NO_RELIC_NAME_COLOR: Color = { r: 193, g: 193, b: 193, a: 255 };

  icon!: Sprite;
  glow!: GameNode;
  relicsName!: Label;
  lock!: GameNode;
  canUnLock!: GameNode;
  attributes!: GameNode;

  private data: RelicsItemData | null = null;
  /**
   * Guards the attribute lines when `init` runs again before the earlier lookup has finished.
   */
  private readonly rendering = new LatestOnly(this);

  override async init(data: RelicsItemData): Promise<void> {
    const isLatest = this.rendering.begin();
    const { cfg, relic } = data;
    const isActive = relic?.activate_state === RelicState.Activated;
    this.data = data;
    this.relicsName.text = cfg.name;
    this.relicsName.color = relic ? RelicsItem.HAS_RELIC_NAME_COLOR : RelicsItem.NO_RELIC_NAME_COLOR;
    // A relic waiting for activation shows both marks: it is still locked, and `canUnLock` is on
    // as well.
    this.lock.active = !isActive;
    this.glow.active = isActive;
    this.canUnLock.active = relic?.activate_state === RelicState.Activatable;
    // Taps are accepted only in the activatable state; `activateRelics` checks the same state
    // again before sending.
    this.node.ensureComponent(Button).interactable = this.canUnLock.active;
    this.icon.material = relic ? Material.NORMAL : Material.GREY;
    this.icon.color = relic ? WHITE : UNFOUND_ICON_COLOR;
    // An empty icon name is passed on as it is, so no path ending in a bare folder is built.
    loadPicture(this.icon, BundleName.Common, cfg.icon && `icon/relics/${cfg.icon}`, "keep");

    const lines = await describeAttributes(cfg.attr_list, () => "");
    const color = isActive ? null : RelicsItem.NO_RELIC_NAME_COLOR;
    const tinted = lines.map((line) => ({ ...line, color }));
    // Without this check a slow lookup for an earlier relic could overwrite the lines of the
    // current one.
    if (isLatest()) fillItems(this.attributes, AttributeItem, tinted);
  }

  onClick(): void {
    this.data?.onClickUnlock(this.data);
  }
}

registerComponent("RelicsItem", RelicsItem, ["icon", "glow", "relicsName", "lock", "canUnLock", "attributes"]);
