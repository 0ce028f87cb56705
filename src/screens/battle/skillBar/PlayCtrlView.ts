/*
 * Draws the hero's skills and passes taps on as casts. Each frame asks the view model to refresh;
 * that notifies the snapshot, and the listener hands every record to the SkillSlot with the same
 * index. The share button is independent of this and follows the platform service.
 */
import { WelfareId } from "#data";
import { type GameNode, registerComponent } from "#engine";
import { BindViewModel, Context, GameEvent, openScreen, ViewBase, ViewKeys } from "#framework";
import { TapTapShareService } from "#platform";
import type { SkillBarSnapshot } from "./PlayCtrlModel";
import { PlayCtrlViewModel } from "./PlayCtrlViewModel";
import type { SkillSlot } from "./SkillSlot";

/** The skill bar over every battle. */
@BindViewModel(PlayCtrlViewModel)
export class PlayCtrlView extends ViewBase<PlayCtrlViewModel> {
  activeSlots: SkillSlot[] = [];
  passiveSlots: SkillSlot[] = [];
  btnTapTapShare!: GameNode;

  onCreate(): void {
    this.listen(GameEvent.SidebarUpdate, () => this.refreshTapTapShareButton());
    this.refreshTapTapShareButton();
    // Subscribed before the refresh below, so that its notification already reaches the slots.
    this.viewModel.skillSnapshot.on((snapshot) => this.renderSnapshot(snapshot));
    this.viewModel.refreshRuntimeState();
  }

  /**
   * Cooldowns and counters are polled from the battle world, so without this call the bar would
   * stand still.
   */
  override update(): void {
    this.viewModel.refreshRuntimeState();
  }

  onSkillBtn1(): void {
    // Slot indexes start at 0, the button names at 1. An empty slot casts nothing.
    this.viewModel.castActiveSkill(0);
  }

  onSkillBtn2(): void {
    this.viewModel.castActiveSkill(1);
  }

  onClickTapTapShare(): void {
    openScreen(ViewKeys.ShareTipView, {
      shareConfig: TapTapShareService.SHARE_CONFIG2,
      welfareId: WelfareId.PlayCtrlShareReward,
      hiddenNodes: [this.btnTapTapShare],
    });
  }

  private refreshTapTapShareButton(): void {
    // Without the service the button stays hidden.
    this.btnTapTapShare.active = Context.getService(TapTapShareService)?.isTapTapPlatform() ?? false;
  }

  /**
   * The model supplies two active and four passive records, and each needs a component in the
   * lists here.
   */
  private renderSnapshot({ activeSlots, passiveSlots }: SkillBarSnapshot): void {
    for (let i = 0; i < activeSlots.length; i++) this.activeSlots[i].render(activeSlots[i]);
    for (let i = 0; i < passiveSlots.length; i++) this.passiveSlots[i].render(passiveSlots[i]);
  }
}

registerComponent("PlayCtrlView", PlayCtrlView, ["activeSlots", "passiveSlots", "btnTapTapShare"]);
