/*
 * Ties EnterBattleModel to a view model that adds nothing of its own.
 */
import { BindModel, ViewModelBase } from "#framework";
import { EnterBattleModel } from "./EnterBattleModel";

@BindModel(EnterBattleModel)
export class EnterBattleViewModel extends ViewModelBase<EnterBattleModel> {}
