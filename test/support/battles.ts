import { BattleEntry, type BattleResultParam, ECSManager, type GameScene } from "#battle/driver";
import { BattleAttributesComponent, HealthComponent } from "#battle/world";
import type { Entity } from "#ecs";
import type { HeadlessOptions } from "#engine/headless";
import { EventTrigger, GameEvent, ViewKeys } from "#framework";
import { numberToLong } from "#protocol";
import { type OnlineGame, startOnline } from "./online";

/** Longer than any battle takes. */
const BATTLE_LIMIT_SEC = 300;

/** Plays real battles: the whole game against the real server, headless and much faster than real time. */
export class Battles {
  constructor(readonly online: OnlineGame) {}

  /** The world of the running battle. */
  get scene(): GameScene {
    const scene = ECSManager.instance?.scene;
    if (!scene) throw new Error("No battle is running");
    return scene;
  }

  get isRunning(): boolean {
    return Boolean(ECSManager.instance?.scene);
  }

  get hero(): Entity {
    return this.scene.playerEntity!;
  }

  get enemies(): Entity[] {
    return [...this.scene.queryCache.getAliveEnemies(this.scene)];
  }

  /** Each of the three `ask` calls sends the request as its screen does, and lets no time pass. */
  askForStage(): void {
    BattleEntry.askForStage(1);
  }

  askForDungeon(type = 1, base_id = 1): void {
    BattleEntry.askForDungeon({ type, base_id });
  }

  askForDuel(opponentId: number, areaId = 1): void {
    BattleEntry.askForDuel(areaId, numberToLong(opponentId));
  }

  /** Until the transition has given way to the skill bar. */
  untilEntered(): Promise<void> {
    return this.online.until(() => this.online.isOpen(ViewKeys.PlayCtrlView));
  }

  async enterStage(): Promise<void> {
    this.askForStage();
    await this.untilEntered();
  }

  /** Lets the hero fight until the result screen opens, and gives what it shows. A chase monster is left alone. */
  async fight(): Promise<BattleResultParam> {
    const { online } = this;
    const isOver = () => online.isOpen(ViewKeys.BattleResultView);
    await online.until(() => isOver() || online.isOpen(ViewKeys.StageExtraMonsterView), BATTLE_LIMIT_SEC);
    if (!isOver()) {
      void online.views.closeUI(ViewKeys.StageExtraMonsterView);
      EventTrigger.dispatch(GameEvent.StageExtraMonsterSkip);
      await online.until(isOver);
    }
    return online.views.getUI(ViewKeys.BattleResultView)!.param as BattleResultParam;
  }

  /** Closes the result screen and waits until the lobby is back. */
  async leave(): Promise<void> {
    const { online } = this;
    void online.views.closeUI(ViewKeys.BattleResultView);
    await online.until(() => !this.isRunning && !online.isOpen(ViewKeys.EnterBattleView));
  }

  /** Decides a fight without waiting for it; the unit's next wound is its last. */
  weaken(unit: Entity): void {
    unit.getComponent(HealthComponent)!.current = 1;
    unit.getComponent(BattleAttributesComponent)!.setFromList([]);
  }
}

/**
 * A new player in the lobby. The same seed gives the same battles. Call it inside a test; it ends with the test.
 *
 * ```ts
 * const battles = await startBattles({ seed: 7 });
 * battles.online.control.set({ values: { stage: 5, lv: 150 } });
 * await battles.enterStage();
 * const { win, rewards } = await battles.fight();
 * await battles.leave();
 * ```
 */
export async function startBattles(options: HeadlessOptions = {}): Promise<Battles> {
  const online = await startOnline(options);
  online.control.seed({ value: options.seed ?? 1 });
  return new Battles(online);
}
