/*
 * Fills one card of the dungeon list and opens the matching screen on a tap. The entry given to
 * `init` is kept, and `onClick` decides from it alone.
 */
import { DungeonType } from "#data";
import { Component, type GameNode, type Label, registerComponent, type Sprite } from "#engine";
import { openScreen, type RedDot, ViewKeys } from "#framework";
import { dungeonNameOf } from "../DungeonModelBase";
import { bindDungeonBadge, loadDungeonPicture } from "../dungeonArt";
import type { DungeonListEntry } from "./DungeonListModel";

/** One dungeon with its current level, or the place for one that is still to come. */
export class DungeonCard extends Component {
  noOpen!: GameNode;
  bg!: Sprite;
  dungeonName!: Label;
  dungeonClass!: Label;
  redPoint!: RedDot;

  private entry: DungeonListEntry = {};

  init(entry: DungeonListEntry): void {
    const { dungeonInfo, config } = entry;
    this.entry = entry;
    this.noOpen.active = !dungeonInfo;
    this.bg.node.active = dungeonInfo !== undefined;
    this.dungeonName.text = dungeonNameOf(dungeonInfo?.type);
    this.dungeonClass.text = config?.name ?? "";
    bindDungeonBadge(this.redPoint, config?.type);
    // Without a `tab_bg` the sprite keeps the picture it has.
    if (config?.tab_bg) loadDungeonPicture(this.bg, config.tab_bg, "keep");
  }

  onClick(): void {
    const { dungeonInfo, config } = this.entry;
    // A placeholder ignores taps, and so does a dungeon whose level has no row in the table.
    if (!dungeonInfo || !config) return;
    // The abyss screen reads the player's progress itself and needs no parameter. The detail
    // screen gets both record and row, which its model accepts without another lookup.
    if (dungeonInfo.type === DungeonType.TYPE2) openScreen(ViewKeys.Dungeon2ListView);
    else openScreen(ViewKeys.DungeonDesView, { dungeonInfo, config });
  }
}

registerComponent("DungeonCard", DungeonCard, ["noOpen", "bg", "dungeonName", "dungeonClass", "redPoint"]);
