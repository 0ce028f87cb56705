/*
 * Adds no state to the base model; BattleViewModel is bound to it.
 */
import { ModelBase } from "#framework";

export class BattleModel extends ModelBase {}
