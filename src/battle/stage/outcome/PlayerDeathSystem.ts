import { BattleSystem, CombatEvent, type CombatPair, EntityTags } from "#battle/world";
import { ecsTime } from "#ecs";
import { EventTrigger, GameEvent, logger } from "#framework";

const log = logger("PlayerDeathSystem");

/** The delay counts battle time, so slow motion lengthens it. */
const DEATH_DELAY_SEC = 2;

/** Ends a stage or dungeon battle shortly after the hero's death. A duel is ended by its own controller. */
export class PlayerDeathSystem extends BattleSystem {
  private phase: "alive" | "waiting" | "triggered" = "alive";
  private deathTimerSec = 0;
  /** To fall to the chase monster costs nothing: the stage is already won. */
  private winOnDeath = false;

  override onInitialize(): void {
    this.listen(CombatEvent.Death, this.onDeath);
  }

  resetForMapChange(): void {
    this.phase = "alive";
  }

  override process(): void {
    if (this.phase !== "waiting") return;
    this.deathTimerSec += ecsTime.delta;
    if (this.deathTimerSec < DEATH_DELAY_SEC) return;
    this.phase = "triggered";
    log.warn(`>>> 触发结算 → dispatch BattleEnd(win=${this.winOnDeath})`);
    EventTrigger.dispatch(GameEvent.BattleEnd, { win: this.winOnDeath });
  }

  private onDeath({ targetId }: CombatPair): void {
    const { playerEntity: hero, arenaBattleActive, waveSpawnSystemRef: stage } = this.battle;
    if (this.phase !== "alive" || arenaBattleActive) return;
    if (hero?.id !== targetId || hero.tag !== EntityTags.PLAYER) return;
    this.phase = "waiting";
    this.deathTimerSec = 0;
    this.winOnDeath = stage?.isStageExtraRewardPhase ?? false;
    log.warn(`玩家死亡，${DEATH_DELAY_SEC}s 后触发${this.winOnDeath ? "额外怪奖励关成功" : "战斗失败"}结算`);
  }
}
