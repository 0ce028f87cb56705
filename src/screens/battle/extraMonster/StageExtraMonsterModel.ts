/*
 * Adds no state to the base model; StageExtraMonsterViewModel is bound to it.
 */
import { ModelBase } from "#framework";

export class StageExtraMonsterModel extends ModelBase {}
