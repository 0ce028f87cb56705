/*
 * Shows one equipment part with its sockets, set effects and the bag of free gems, and opens the
 * popups for gems and for newly reached effects. A change event or a new showing starts a refresh:
 * the view model loads the data, the latest refresh draws it, and only then are new effects taken
 * and announced. The part number and the key of the drawn bag persist between refreshes.
 */
import { type GameNode, Label, registerComponent, type ScrollView } from "#engine";
import {
  BindViewModel,
  fillRows,
  GameEvent,
  LatestOnly,
  logger,
  openScreen,
  type QoScrollView,
  ViewBase,
  ViewKeys,
} from "#framework";
import type { GemItemData } from "../../GemItemData";
import type { BareIcon } from "../BareIcon";
import { fillSockets, type SocketTaps } from "../GemSocket";
import type { GemInlayEffectData, GemInlaySlotData } from "../gemParts";
import { SocketUnlocker } from "../SocketUnlocker";
import type { GemInlayPageData } from "./GemInlayModel";
import { GemInlayViewModel } from "./GemInlayViewModel";

/** The part, under either name; without one the page keeps its part. */
interface GemInlayParam {
  pos_type?: number;
  posType?: number;
}

declare module "#framework" {
  interface ScreenParams {
    GemInlayView: GemInlayParam;
  }
}

const log = logger("GemInlayView");
const CHANGES = [
  GameEvent.GemListUpdate,
  GameEvent.GemUpdate,
  GameEvent.GemInlayListUpdate,
  GameEvent.PlayerEquipListUpdate,
  GameEvent.EquipListUpdate,
  GameEvent.EquipUpdate,
] as const;

function openInlaidGem({ gemBaseId: base_id, posType: pos_type, index }: GemInlaySlotData): void {
  // `isEquip` together with part and socket makes the detail popup offer taking the gem off. An
  // empty socket has gem 0 and opens nothing.
  const data = { base_id, num: 1, isEquip: true, pos_type, index };
  if (base_id) openScreen(ViewKeys.GemDesView, { data, source: "inlay", pos_type, index });
}

/** The sockets, set effects and gem bag of one equipment part. */
@BindViewModel(GemInlayViewModel)
export class GemInlayView extends ViewBase<GemInlayViewModel, GemInlayParam> {
  equipInfo!: BareIcon;
  currLv!: Label;
  posInfo!: GameNode;
  effectList!: ScrollView;
  bagList!: QoScrollView<GemItemData>;
  emptyTip!: GameNode;

  private readonly rendering = new LatestOnly(this);
  private readonly socketTaps: SocketTaps = {
    onClickSlot: openInlaidGem,
    onClickLock: new SocketUnlocker("gem_inlay_unlock_slot").onClickLock,
  };
  /**
   * 0 until a part is given or drawn, which lets the model choose the first one.
   */
  private posType = 0;
  private bagRenderKey = "";

  onCreate(): void {
    this.listen(CHANGES, () => this.refreshView());
  }

  override onShow(): void {
    // A part in the parameters wins over the one shown last.
    this.posType = this.param.pos_type ?? this.param.posType ?? this.posType;
    // Comes before the refresh, so that effects the part already has are not announced as new.
    this.viewModel.forgetEffects();
    this.refreshView();
  }

  onClickOneKeyEquip(): void {
    this.viewModel.oneKeyInlay();
  }

  onClickOneKeyUnequip(): void {
    this.viewModel.oneKeyTakeOff();
  }

  /** Every refresh covers the whole page, so one that is overtaken loses nothing; what is unchanged is left alone. */
  private async refreshView(): Promise<void> {
    const isLatest = this.rendering.begin();
    const { viewModel } = this;
    try {
      await viewModel.refreshData(this.posType);
      // An overtaken refresh stops before it takes the new effects, leaving them for the one that
      // draws.
      if (!isLatest() || !viewModel.pageData) return;
      this.draw(viewModel.pageData);
      const effects = viewModel.takeNewEffects();
      if (effects.length > 0) openScreen(ViewKeys.GemAttrActView, { effects });
    } catch (error) {
      log.warn("刷新失败:", error);
    }
  }

  private draw({ posType, equipBaseId, slots, effects, bagList }: GemInlayPageData): void {
    // Keeps the part that the model chose for 0, which later refreshes and taps on bag gems rely
    // on.
    this.posType = posType;
    this.equipInfo.show(equipBaseId);
    this.currLv.text = this.viewModel.totalGemLvText;
    fillSockets(this.posInfo, slots, this.socketTaps);
    fillRows(this.effectList.content, effects, (row, effect) => this.renderEffectItem(row, effect));
    this.renderBagList(bagList);
  }

  private renderEffectItem(row: GameNode, effect: GemInlayEffectData): void {
    row.child("lock")!.active = !effect.active;
    row.child("isAct")!.active = effect.active;
    const label = row.child("value")!.getComponent(Label)!;
    label.text = `LV${effect.totalLvText}：${effect.desc}`;
    label.color = this.viewModel.getEffectColor(effect);
  }

  /** An unchanged bag keeps its scroll position. */
  private renderBagList(gems: GemItemData[]): void {
    this.emptyTip.active = gems.length === 0;
    // Two kinds, 5 twice and 7 once, give "5:2,7:1", so a changed count, kind or order redraws the
    // list.
    const key = gems.map(({ base_id, num }) => `${base_id}:${num}`).join();
    if (key === this.bagRenderKey) return;
    this.bagRenderKey = key;
    // Adds the tap handler to copies, leaving the model's items as they are.
    this.bagList.init(gems.map((gem) => ({ ...gem, onClickDetail: this.onClickBagGem })));
  }

  private readonly onClickBagGem = (data: GemItemData): void => {
    // Passes no socket, so that the popup can look for the first empty one itself when the gem is
    // inlaid.
    openScreen(ViewKeys.GemDesView, { data, source: "inlay", pos_type: this.posType });
  };
}

registerComponent("GemInlayView", GemInlayView, [
  "equipInfo",
  "currLv",
  "posInfo",
  "effectList",
  "bagList",
  "emptyTip",
]);
