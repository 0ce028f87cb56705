/*
 * Keeps the boss health bar in step with the fight, once per call of the system. It first settles
 * which boss to show, fills in the name and looks up the bar only when that boss changes, and then
 * updates the fill. The boss remembered from the previous call is what lets the bar stay when no
 * boss aims at the hero.
 */
import {
  BattleSystem,
  EntityTags,
  HealthComponent,
  isAlive,
  MonsterIdComponent,
  MonsterType,
  NameComponent,
  TargetComponent,
} from "#battle/world";
import type { Entity } from "#ecs";
import { type GameNode, isValid, Label, ProgressBar } from "#engine";
import { GameUtil } from "#framework";

/** Smaller changes of the bar are not drawn. */
const RATIO_STEP = 0.0001;

/** Shows the bar of the boss that fights the hero. It stays on a boss that turns away, until another one attacks. */
export class BossHpBarSystem extends BattleSystem {
  private boss: Entity | null = null;
  private bar: ProgressBar | null = null;

  constructor() {
    super([MonsterIdComponent, HealthComponent, TargetComponent]);
  }

  override process(monsters: readonly Entity[]): void {
    const { bossHpbarNode: root, playerEntity: hero } = this.battle;
    if (!isValid(root)) return;
    // A boss aiming at the hero wins over the remembered one, which counts only while alive.
    // Without a hero the boss is forgotten and the bar hidden.
    const boss = hero ? (findBossAimingAt(hero, monsters) ?? (isAlive(this.boss) ? this.boss : null)) : null;
    if (boss && boss !== this.boss) this.introduce(boss, root);
    this.boss = boss;
    root.active = boss !== null;
    if (boss) this.showHealth(boss.getComponent(HealthComponent)!);
  }

  private introduce(boss: Entity, root: GameNode): void {
    this.bar = this.battle.bossHpbar?.getComponent(ProgressBar) ?? null;
    const label = root.child("name")?.getComponent(Label);
    if (label) label.text = boss.getComponent(NameComponent)?.displayName.trim() ?? "";
  }

  private showHealth({ current, max }: HealthComponent): void {
    // Health of 150 out of 200 gives 0.75, and a maximum of 0 shows a full bar.
    const ratio = max > 0 ? GameUtil.clamp(current / max, 0, 1) : 1;
    // Compared with the drawn value, so small losses add up until they show: 0.00006 is skipped, a
    // second one makes 0.00012 and is drawn.
    if (this.bar && Math.abs(ratio - this.bar.progress) >= RATIO_STEP) this.bar.progress = ratio;
  }
}

/**
 * If several bosses aim at the hero, the first in the list is taken.
 */
function findBossAimingAt(hero: Entity, monsters: readonly Entity[]): Entity | null {
  for (let i = 0; i < monsters.length; i++) {
    const monster = monsters[i];
    if (monster.tag !== EntityTags.ENEMY || !isAlive(monster)) continue;
    if (monster.getComponent(MonsterIdComponent)!.monsterType !== MonsterType.Boss) continue;
    if (monster.getComponent(TargetComponent)!.targetEntityId === hero.id) return monster;
  }
  return null;
}
