import { registerComponent } from "#engine";
import { BindViewModel, ViewBase } from "#framework";
import { BattleViewModel } from "./BattleViewModel";

/** An empty screen without a prefab. Nothing opens it: the battle is drawn by its own camera. */
@BindViewModel(BattleViewModel)
export class BattleView extends ViewBase<BattleViewModel> {
  onCreate(): void {}
}

registerComponent("BattleView", BattleView);
