import { DefenseComponent } from "#battle/world";
import type { Entity } from "#ecs";
import { applyArenaDefenseDecayTick, type DecayStep, getArenaDefenseDecayRate } from "./ArenaDefenseDecay";

/** Sums of frame times miss whole seconds by a hair. */
const TOLERANCE = 1e-6;

/** Wears down the defence of both duellists once a second, so that no duel ends in a stalemate. */
export class DuelDecay {
  private readonly basis: number;
  private ticks = 0;
  private stopped: boolean;

  constructor(
    private readonly schedule: readonly DecayStep[],
    private readonly player: Entity | null,
    private readonly enemy: Entity | null,
  ) {
    this.basis = player?.getComponent(DefenseComponent)?.defense ?? 0;
    this.stopped = !(Number.isFinite(this.basis) && this.basis > 0);
  }

  /** Applies every tick that is due after so many seconds of the duel. */
  advanceTo(elapsedSec: number): void {
    const due = Math.floor(elapsedSec + TOLERANCE);
    while (!this.stopped && this.ticks < due) this.stopped = !this.tick();
  }

  /** @returns whether the decay goes on */
  private tick(): boolean {
    const rate = getArenaDefenseDecayRate(this.schedule, ++this.ticks);
    const player = this.player?.getComponent(DefenseComponent);
    const enemy = this.enemy?.getComponent(DefenseComponent);
    if (rate === null || !player || !enemy) return false;
    const result = applyArenaDefenseDecayTick(player.defense, enemy.defense, this.basis, rate);
    player.defense = result.challengerDefense;
    enemy.defense = result.defenderDefense;
    return !result.stopped;
  }
}
