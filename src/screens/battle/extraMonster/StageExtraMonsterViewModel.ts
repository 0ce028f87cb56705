/*
 * Ties StageExtraMonsterView to its model; the view dispatches the player's answer itself.
 */
import { BindModel, ViewModelBase } from "#framework";
import { StageExtraMonsterModel } from "./StageExtraMonsterModel";

@BindModel(StageExtraMonsterModel)
export class StageExtraMonsterViewModel extends ViewModelBase<StageExtraMonsterModel> {}
