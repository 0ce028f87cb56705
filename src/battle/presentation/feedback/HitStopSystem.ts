import { SkillConfigManager } from "#battle/combat";
import { BattleSlowMotion, BattleSystem, CombatEvent, EntityTags, HealthComponent } from "#battle/world";
import { RATIO_SCALE } from "#data";
import { clock } from "#engine";

/** Wall-clock time between two hit stops, so that rapid hits cannot chain into one long slowdown. */
const HIT_STOP_TRIGGER_INTERVAL_MS = 50;

/** Gives weight to the hits of the player's side by slowing the whole battle for a moment. */
export class HitStopSystem extends BattleSystem {
  private lastTriggerAtMs = 0;

  override onInitialize(): void {
    this.listen(CombatEvent.Hit, ({ sourceId, targetId, skillId }) => {
      if (this.isPlayerHittingEnemy(sourceId, targetId)) this.beginHitStop(Number(skillId) || 0);
    });
  }

  private isPlayerHittingEnemy(sourceId: number, targetId: number): boolean {
    const target = this.battle.findEntityById(targetId);
    return (
      this.battle.findEntityById(sourceId)?.tag === EntityTags.PLAYER &&
      target?.tag === EntityTags.ENEMY &&
      target.getComponent(HealthComponent)?.isAlive() === true
    );
  }

  private beginHitStop(skillId: number): void {
    const args = SkillConfigManager.instance.getSkillDataSync(skillId)?.hitStopArgs;
    if (!args || args.length < 2) return;
    const scale = args[0]! / RATIO_SCALE;
    const seconds = args[1]! / 1000;
    if (!(scale > 0 && scale < 1 && seconds > 0 && Number.isFinite(seconds))) return;
    const now = clock.now();
    if (now - this.lastTriggerAtMs < HIT_STOP_TRIGGER_INTERVAL_MS) return;
    this.lastTriggerAtMs = now;
    BattleSlowMotion.begin(scale, seconds, "hit_stop");
  }
}
