import { registerComponent } from "#engine";
import { BindViewModel, ViewBase } from "#framework";
import { EnterBattleViewModel } from "./EnterBattleViewModel";

/** Covers everything while a battle is built or torn down. */
@BindViewModel(EnterBattleViewModel)
export class EnterBattleView extends ViewBase<EnterBattleViewModel> {
  onCreate(): void {}
}

registerComponent("EnterBattleView", EnterBattleView);
