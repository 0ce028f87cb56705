/*
 * Draws the upgrade popup for either the hero's level or his sacrifice level, and turns its
 * buttons into requests. The param alone decides which of the two it is, and the preview, the
 * advert counter and the request all follow from it. Each render loads the preview into the model
 * first and then copies it to the nodes. A click changes nothing on screen by itself: new data
 * comes back through events, which render again.
 */
import { PlayerPrefService, SysAdTimesId } from "#data";
import { type GameNode, type Label, registerComponent } from "#engine";
import { BindViewModel, Context, fillRows, GameEvent, LatestOnly, ViewBase } from "#framework";
import { watchAdvert } from "#platform";
import { c2s_proto_id } from "#protocol";
import { type GrantStyle, UpLvItem } from "./UpLvItem";
import { type AttributeGrant, GetType, UpgradeStep, UpLvViewType } from "./UpLvModel";
import { UpLvViewModel } from "./UpLvViewModel";

interface UpLvParam {
  viewType?: UpLvViewType;
}

declare module "#framework" {
  interface ScreenParams {
    UpLvView: UpLvParam | UpLvViewType;
  }
}

/** What the next level or sacrifice brings, plain or enhanced. The server's answer closes it. */
@BindViewModel(UpLvViewModel)
export class UpLvView extends ViewBase<UpLvViewModel, UpLvParam> {
  upLvNode!: GameNode;
  sacrificeUpNode!: GameNode;
  lv!: Label;
  attr1!: GameNode;
  attr2!: GameNode;
  btnLabel1!: Label;
  btnLabel2!: Label;
  btnLabel3!: Label;
  ADBtn!: GameNode;
  ShareBtn!: GameNode;
  timeLabel!: Label;

  /**
   * Loading a preview is asynchronous, so an event can start a second render before the first is
   * done.
   */
  private readonly rendering = new LatestOnly(this);

  onCreate(): void {
    // Player info can change the level and the grants, and the advert times change the count in
    // timeLabel.
    this.listen([GameEvent.PlayerInfoUpdate, GameEvent.SysAdTimesUpdate], () => this.render());
  }

  override onShow(): void {
    this.render();
  }

  onClickDefualtBtn(): void {
    this.getUpgrade()(UpgradeStep.Plain);
  }

  async onClickADBtn(): Promise<void> {
    const { viewModel } = this;
    // The player has earned it also when the popup is gone by then.
    const upgrade = this.getUpgrade();
    // Checked before the advert starts, so nobody watches one that can't be claimed.
    if (this.advertsLeft <= 0) {
      viewModel.showToast("今日次数已用完");
      return;
    }
    // A plain step that is under way counts too: it takes the level that the popup shows.
    const claimId = this.isLevel ? c2s_proto_id.c2s_player_lv_up : c2s_proto_id.c2s_player_sacrifice_up;
    if (await watchAdvert("up_lv_reward", claimId)) upgrade(UpgradeStep.Enhanced);
  }

  onClickShareBtn(): void {
    this.getUpgrade()(UpgradeStep.Enhanced);
  }

  onClickClose(): void {
    this.close();
  }

  private get isLevel(): boolean {
    // The param is a bare enum value or an object. 1 means sacrifice, while 0, an object without
    // viewType and { viewType: 0 } all mean level.
    const viewType = typeof this.param === "number" ? this.param : this.param.viewType;
    return (viewType ?? UpLvViewType.UpLv) === UpLvViewType.UpLv;
  }

  private get advertsLeft(): number {
    const counter = this.isLevel ? SysAdTimesId.PlayerLvUpMoreAttr : SysAdTimesId.PlayerSacrificeMoreAttr;
    return Context.requireService(PlayerPrefService).getSysAdRemainTimes(counter);
  }

  private getUpgrade(): (step: UpgradeStep) => void {
    // The kind and the view model are fixed when this is called, not when the step is sent. The
    // returned function therefore still works after an await, whatever the popup shows by then.
    const { viewModel } = this;
    return this.isLevel ? (step) => viewModel.onUpLv(step) : (step) => viewModel.onUpSacrificeLv(step);
  }

  private async render(): Promise<void> {
    const isLatest = this.rendering.begin();
    await this.viewModel.loadPreview(this.isLevel ? UpLvViewType.UpLv : UpLvViewType.SacrificeUp);
    // Must come before previewData is read and the nodes are written, or a slow older render could
    // undo a newer one.
    if (!isLatest()) return;
    const { lv, btnLabel1, btnLabel2, getType, attrList, moreAttrList } = this.viewModel.previewData;
    this.upLvNode.active = this.isLevel;
    this.sacrificeUpNode.active = !this.isLevel;
    this.lv.text = lv;
    this.btnLabel1.text = btnLabel1;
    this.btnLabel2.text = btnLabel2;
    this.btnLabel3.text = btnLabel2;
    // At most one of the two buttons shows. GetType.Defualt, also used when there is no table row,
    // hides both.
    this.ADBtn.active = getType === GetType.AD;
    this.ShareBtn.active = getType === GetType.Share;
    this.timeLabel.text = getType === GetType.AD ? `今日剩余次数：${this.advertsLeft}` : "";
    fillGrants(this.attr1, attrList, 1);
    fillGrants(this.attr2, moreAttrList, 2);
  }
}

function fillGrants(list: GameNode, grants: AttributeGrant[], style: GrantStyle): void {
  // Each row must carry an UpLvItem, since the lookup is not checked for null.
  fillRows(list, grants, (row, grant) => row.getComponent(UpLvItem)!.init(grant, style));
}

registerComponent("UpLvView", UpLvView, [
  "upLvNode",
  "sacrificeUpNode",
  "lv",
  "attr1",
  "attr2",
  "btnLabel1",
  "btnLabel2",
  "btnLabel3",
  "ADBtn",
  "ShareBtn",
  "timeLabel",
]);
