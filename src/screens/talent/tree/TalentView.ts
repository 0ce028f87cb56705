/*
 * Draws the talent tree with its points, reset button and skill slots, and passes taps on to the
 * requests and to other screens. Showing the screen and the listed events run the same refresh,
 * which loads the model, creates the missing nodes and updates the rest. The nodes are kept
 * between refreshes, so position and tap handlers are set once. The first refresh to finish after
 * a showing also scrolls to the highest active talent, and later ones leave the scroll position
 * alone.
 */
import { SysAdTimesId } from "#data";
import { Box, type GameNode, type Label, type Prefab, registerComponent, type ScrollView } from "#engine";
import { BindViewModel, GameEvent, LatestOnly, openScreen, ViewBase, ViewKeys } from "#framework";
import { openAdGetReward } from "#screens/welfare/adGetReward/openAdGetReward";
import type { SkillSlots } from "../SkillSlots";
import type { TalentNodeData } from "./TalentModel";
import { TalentNode } from "./TalentNode";
import { TalentViewModel } from "./TalentViewModel";

const TALENT_EVENTS = [
  GameEvent.PlayerResourceUpdate,
  GameEvent.TalentListUpdate,
  GameEvent.TalentUpdate,
  GameEvent.TalentSkillListUpdate,
] as const;

/** The talent tab: the tree, the points to spend on it, and the skills that the hero carries. */
@BindViewModel(TalentViewModel)
export class TalentView extends ViewBase<TalentViewModel> {
  tree!: ScrollView;
  nodePrefab!: Prefab;
  point!: Label;
  resetNode!: GameNode;
  slots!: SkillSlots;

  /**
   * Keyed by talent id. A node found here is reused, so its handlers are not attached twice.
   */
  private readonly talentItemMap = new Map<number, TalentNode>();
  private readonly rendering = new LatestOnly(this);
  private hasLocatedActiveTalent = false;

  onCreate(): void {
    this.listen(TALENT_EVENTS, () => this.refreshView());
    this.slots.tapped.on(() => openScreen(ViewKeys.TalentEquipView));
  }

  override onShow(): void {
    this.hasLocatedActiveTalent = false;
    this.refreshView();
  }

  onClickAddPoint(): void {
    openAdGetReward(SysAdTimesId.AdResourceTalentPoint);
  }

  onClickReset(): void {
    this.viewModel.model.requests.requestReset();
  }

  /** Writing what a node already shows costs nothing, so every change goes over the whole tree. */
  private async refreshView(): Promise<void> {
    const { model } = this.viewModel;
    const isLatest = this.rendering.begin();
    await model.refreshAll();
    // A stale refresh neither draws nor scrolls, and leaves the locating to the newer one.
    if (!isLatest()) return;
    this.point.text = String(model.talentPoint);
    this.resetNode.active = model.isResetUnlocked();
    this.slots.show(model.loadout);
    for (const data of model.talentList) {
      const item = this.talentItemMap.get(data.cfg.id) ?? this.createTalentItem(data);
      item.show(data);
    }
    if (!this.hasLocatedActiveTalent) this.locateActiveTalent();
  }

  private createTalentItem({ cfg, index }: TalentNodeData): TalentNode {
    const { viewModel } = this;
    const node = this.nodePrefab.create();
    node.name = `item${index}`;
    this.tree.content.add(node);
    // Behind its prerequisites, which then cover the ends of its branches.
    node.siblingIndex = 0;
    const item = node.ensureComponent(TalentNode);
    // The whole list is loaded before the first node is created, so prerequisites are found
    // wherever they stand in it.
    const rows = viewModel.model.talentList.map((data) => data.cfg);
    item.place(
      cfg,
      cfg.pre_id.flatMap((id) => rows.find((row) => row.id === id) ?? []),
    );
    item.detailsAsked.on(() => viewModel.openDetails(cfg));
    item.activationAsked.on(() => viewModel.model.requests.requestActivate(cfg));
    this.talentItemMap.set(cfg.id, item);
    return item;
  }

  private locateActiveTalent(): void {
    const { tree } = this;
    const content = tree.content.ensureComponent(Box);
    // Turns a height measured from the content's anchor into a distance from its top. With height
    // 2000, anchorY 0.5 and openingY 200 it is 1000 - 200 = 800.
    const belowTop = content.height * (1 - content.anchorY) - this.viewModel.openingY;
    // Taking off half the view's height puts the talent in the middle: 800 becomes 500 in a view
    // 600 high.
    tree.jump(0, belowTop - tree.node.ensureComponent(Box).height / 2);
    this.hasLocatedActiveTalent = true;
  }
}

registerComponent("TalentView", TalentView, ["tree", "nodePrefab", "point", "resetNode", "slots"]);
