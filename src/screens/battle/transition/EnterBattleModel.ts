/*
 * Adds no state to the base model; it belongs to the transition screen.
 */
import { ModelBase } from "#framework";

export class EnterBattleModel extends ModelBase {}
