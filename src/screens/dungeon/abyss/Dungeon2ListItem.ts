/*
 * Draws one abyss layer from its entry and reports taps through the callback that the entry
 * carries. The cell keeps a reference to the entry, so a change of selection is written where the
 * list reads it too.
 */
import { type Color, type GameNode, type Label, registerComponent, type Sprite } from "#engine";
import { Item } from "#framework";
import { loadDungeonPicture } from "../dungeonArt";
import type { Dungeon2LayerItemData } from "./Dungeon2ListViewModel";

const LOCKED_LEVEL_NAME_COLOR: Color = { r: 143, g: 143, b: 143, a: 255 };

/** One layer of the abyss. A locked one can be tapped too, and then says why it is not selected. */
export class Dungeon2ListItem extends Item<Dungeon2LayerItemData> {
  bg!: Sprite;
  levelName!: Label;
  dropTip!: Sprite;
  lock!: GameNode;

  private data: Dungeon2LayerItemData | null = null;
  private levelNameDefaultColor: Readonly<Color> | null = null;

  override init(data: Dungeon2LayerItemData): void {
    this.data = data;
    // Captured once, before the grey of a locked layer can replace it. Read again at a later init,
    // the grey itself could become the default.
    this.levelNameDefaultColor ??= this.levelName.color;
    this.levelName.text = data.config.name ?? "";
    this.levelName.color = data.unlocked ? this.levelNameDefaultColor : LOCKED_LEVEL_NAME_COLOR;
    this.lock.active = !data.unlocked;
    this.dropTip.frame = null;
    loadDungeonPicture(this.dropTip, data.config.drop_tip?.trim());
    this.drawBackground(data);
  }

  setSelected(selected: boolean): void {
    if (!this.data) return;
    // Written to the entry as well, so that filling a cell from it again draws the same selection.
    this.data.selected = selected;
    this.drawBackground(this.data);
  }

  onClickItem(): void {
    this.data?.onSelect(this.data.config.id);
  }

  private drawBackground({ unlocked, selected }: Dungeon2LayerItemData): void {
    const reached = selected ? "layer_selected" : "layer_normal";
    // The lock wins over the selection: a locked layer shows its own picture even when selected.
    loadDungeonPicture(this.bg, unlocked ? reached : "layer_locked", "keep");
  }
}

registerComponent("Dungeon2ListItem", Dungeon2ListItem, ["bg", "levelName", "dropTip", "lock"]);
