/*
 * Attaches the runtime state of rune effects to a unit; the component hands its effects on to that
 * state, and `getRuneRuntime` fetches it, giving null for a missing entity or one without the
 * component.
 */
import { type Entity, registerRecord } from "#ecs";
import type { RuneSpecialEffect } from "./RuneSpecialEffect";
import { RuneSpecialRuntimeState } from "./RuneSpecialRuntimeState";

/** On every unit that has rune effects. */
export class RuneSpecialEffectComponent {
  readonly runtime = new RuneSpecialRuntimeState();

  configure(effects: readonly RuneSpecialEffect[]): void {
    this.runtime.configure(effects);
  }

  clear(): void {
    this.runtime.clear();
  }
}

registerRecord("RuneSpecialEffect", RuneSpecialEffectComponent);

export function getRuneRuntime(entity: Entity | null): RuneSpecialRuntimeState | null {
  return entity?.getComponent(RuneSpecialEffectComponent)?.runtime ?? null;
}
