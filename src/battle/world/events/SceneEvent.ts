/*
 * Defines the payloads of the scene's events and binds each to its event name, so that sender and
 * listener agree on one type. Units are named by entity id, which a listener has to resolve
 * itself. Player commands form a union told apart by `type`.
 */
import type { SkillEffectRecord } from "#data";
import { defineEvent } from "#ecs";

/** A command of a player. */
export type PlayerOp =
  | { readonly type: "move_dir"; readonly x: number; readonly y: number }
  | { readonly type: "move_dir_raw"; readonly xRaw: number; readonly yRaw: number }
  | { readonly type: "stop" }
  | { readonly type: "attack" }
  | { readonly type: "active_skill"; readonly skillId: number }
  | { readonly type: "die" }
  | { readonly type: "set_state"; readonly state: string };

/**
 * Adds the unit, since a `PlayerOp` alone does not say who is to carry it out.
 */
export interface PlayerOpInfo {
  readonly entityId: number;
  readonly op: PlayerOp;
}

export interface SpineCompleteInfo {
  readonly entityId: number;
  readonly animation: string;
}

export interface SpineEventInfo extends SpineCompleteInfo {
  /** The key frame, such as "event1". */
  readonly name: string;
}

export interface PassiveTriggerInfo {
  readonly casterId: number;
  /** 0 for a permanent passive. */
  readonly targetId: number;
  readonly skillId: number;
}

export interface SummonRequestInfo {
  readonly casterId: number;
  readonly skillId: number;
  /**
   * The effect record itself, so a listener needs no look-up by `skillId`; `Readonly` guards only
   * its top-level fields.
   */
  readonly effect: Readonly<SkillEffectRecord>;
}

/** The events of the battle scene besides those of a hit. */
export const SceneEvent = {
  PlayerOp: defineEvent<PlayerOpInfo>("player_op"),
  SpineEvent: defineEvent<SpineEventInfo>("spine_event"),
  SpineComplete: defineEvent<SpineCompleteInfo>("spine_complete"),
  PassiveTrigger: defineEvent<PassiveTriggerInfo>("skill_passive_trigger"),
  SummonRequest: defineEvent<SummonRequestInfo>("skill_summon_request"),
} as const;
