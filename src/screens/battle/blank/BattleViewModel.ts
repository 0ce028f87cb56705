/*
 * Ties the empty BattleView to BattleModel and adds no behaviour.
 */
import { BindModel, ViewModelBase } from "#framework";
import { BattleModel } from "./BattleModel";

@BindModel(BattleModel)
export class BattleViewModel extends ViewModelBase<BattleModel> {}
