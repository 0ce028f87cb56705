/*
 * Shows the skills of one tab next to the slots of the carried ones, and lets a tap load or unload
 * a skill. Opening the screen and the listed events lead to the same asynchronous refresh, which
 * reads the model before it draws. A tab change only rebuilds the list from what that refresh has
 * already loaded.
 */
import { LoadoutAction } from "#data";
import { registerComponent, type Toggle, type ToggleGroup } from "#engine";
import { BindViewModel, GameEvent, LatestOnly, type QoScrollView, ViewBase } from "#framework";
import type { SkillSlots } from "../SkillSlots";
import { TalentEquipViewModel } from "./TalentEquipViewModel";

const SKILL_EVENTS = [
  GameEvent.TalentListUpdate,
  GameEvent.TalentUpdate,
  GameEvent.TalentSkillListUpdate,
  GameEvent.GemInlayListUpdate,
] as const;

/** Chooses the skills that the hero carries into battle. */
@BindViewModel(TalentEquipViewModel)
export class TalentEquipView extends ViewBase<TalentEquipViewModel> {
  tab!: ToggleGroup;
  slots!: SkillSlots;
  scrollView!: QoScrollView;

  private readonly rendering = new LatestOnly(this);

  onCreate(): void {
    const { model } = this.viewModel;
    // An empty slot reports no skill and is ignored.
    this.slots.tapped.on((skill) => skill && model.equipOrTakeOffSkill(skill, LoadoutAction.Unload));
    this.listen(SKILL_EVENTS, () => this.refreshView());
    this.refreshView();
  }

  onTabChanged(toggle: Toggle): void {
    this.viewModel.switchTab(this.tab.toggles.indexOf(toggle));
    this.scrollView.init(this.viewModel.skillBagList);
  }

  private async refreshView(): Promise<void> {
    const { viewModel } = this;
    const isLatest = this.rendering.begin();
    await viewModel.model.refreshAll();
    // A refresh begun during the wait makes this one stale, and the newer one draws instead.
    if (!isLatest()) return;
    this.slots.show(viewModel.model.loadout);
    this.scrollView.init(viewModel.skillBagList);
  }
}

registerComponent("TalentEquipView", TalentEquipView, ["tab", "slots", "scrollView"]);
