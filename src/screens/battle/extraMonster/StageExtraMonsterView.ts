import { registerComponent } from "#engine";
import { BindViewModel, EventTrigger, GameEvent, ViewBase } from "#framework";
import { StageExtraMonsterViewModel } from "./StageExtraMonsterViewModel";

/** Offers the chase monster after the last wave. The battle waits for the answer, so only the two buttons close it. */
@BindViewModel(StageExtraMonsterViewModel)
export class StageExtraMonsterView extends ViewBase<StageExtraMonsterViewModel> {
  onCreate(): void {}

  onClickSure(): void {
    this.close();
    EventTrigger.dispatch(GameEvent.StageExtraMonsterFight);
  }

  onClickExit(): void {
    this.close();
    EventTrigger.dispatch(GameEvent.StageExtraMonsterSkip);
  }
}

registerComponent("StageExtraMonsterView", StageExtraMonsterView);
