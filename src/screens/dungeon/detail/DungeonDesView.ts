/*
 * Shows one dungeon level and keeps it in step with the player's progress. Opening clears the
 * screen, resolves the parameter through the model and draws the result; dungeon updates resolve
 * again by type, while advert updates redraw only the counters. The level last drawn is kept in
 * `level`, and both buttons act on it.
 */
import { type GameNode, type Label, registerComponent, type Sprite } from "#engine";
import { BindViewModel, fillItems, GameEvent, LatestOnly, type RedDot, ViewBase } from "#framework";
import { RewardSlot } from "#screens/rewards/RewardSlot";
import { dungeonNameOf } from "../DungeonModelBase";
import { bindDungeonBadge, loadDungeonPicture } from "../dungeonArt";
import type { DungeonDesParam, DungeonLevel } from "./DungeonDesModel";
import { DungeonDesViewModel } from "./DungeonDesViewModel";
import { parseDungeonRewards } from "./parseDungeonRewards";

declare module "#framework" {
  interface ScreenParams {
    DungeonDesView: DungeonDesParam;
  }
}

/** The next level of a dungeon: its rewards, the attempts left and the way in. */
@BindViewModel(DungeonDesViewModel)
export class DungeonDesView extends ViewBase<DungeonDesViewModel, DungeonDesParam> {
  bg!: Sprite;
  dungeonName!: Label;
  dungeonClass!: Label;
  rewardList!: GameNode;
  btnFight!: GameNode;
  times!: Label;
  addtimes!: Label;
  redPoint!: RedDot;

  private level: DungeonLevel | null = null;
  private readonly resolving = new LatestOnly(this);

  onCreate(): void {
    this.listen([GameEvent.DungeonListUpdate, GameEvent.DungeonUpdate], () => this.followPlayerState());
    this.listen(GameEvent.SysAdTimesUpdate, () => this.drawCounters());
  }

  override onShow(): void {
    // Removes what an earlier opening left. Until the new level is resolved the fight button is
    // hidden and both click handlers do nothing.
    this.draw(null);
    this.resolveAndDraw(this.param);
  }

  onClickFight(): void {
    if (this.level) this.viewModel.model.enterDungeon(this.level.dungeonInfo);
  }

  onClickAdAddTimes(): void {
    if (this.level) this.viewModel.model.watchAdvert(this.level.dungeonInfo);
  }

  private followPlayerState(): void {
    const { level, param } = this;
    // The level on screen decides the type; the parameter counts only while none is shown.
    const dungeonType = level?.dungeonInfo.type ?? param.dungeonType ?? param.dungeonInfo?.type;
    // Passing the type without a record makes the model look the dungeon up again. When the player
    // moves from level 5 to 6, the list supplies 6 and the fallback of 5 goes unused.
    if (dungeonType) this.resolveAndDraw({ dungeonType, fallbackBaseId: level?.config.id ?? param.fallbackBaseId });
  }

  private async resolveAndDraw(param: DungeonDesParam): Promise<void> {
    const isLatest = this.resolving.begin();
    const level = await this.viewModel.model.resolveParam(param);
    // A resolve that a later one has overtaken is dropped, so an old level cannot replace a newer
    // one.
    if (isLatest()) this.draw(level);
  }

  private draw(level: DungeonLevel | null): void {
    const config = level?.config;
    this.level = level;
    this.dungeonName.text = level ? dungeonNameOf(level.dungeonInfo.type) : "";
    this.dungeonClass.text = config?.name ?? "";
    this.btnFight.active = level !== null;
    this.drawCounters();
    // Without a level the reward is undefined, which parses to no rewards and so empties the list.
    fillItems(this.rewardList, RewardSlot, parseDungeonRewards(config?.reward));
    // An empty `des_bg` falls back to `tab_bg` just as a missing one does.
    loadDungeonPicture(this.bg, config?.des_bg || config?.tab_bg);
    bindDungeonBadge(this.redPoint, config?.type);
  }

  private drawCounters(): void {
    const dungeon = this.level?.dungeonInfo;
    this.times.text = dungeon ? this.viewModel.getRemainTimesText(dungeon) : "";
    this.addtimes.text = dungeon ? this.viewModel.getAdAddRemainTimesText(dungeon) : "";
  }
}

registerComponent("DungeonDesView", DungeonDesView, [
  "bg",
  "dungeonName",
  "dungeonClass",
  "rewardList",
  "btnFight",
  "times",
  "addtimes",
  "redPoint",
]);
