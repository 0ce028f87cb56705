import { isDeepStrictEqual } from "node:util";
import { vi } from "vitest";
import type { BattleResultParam } from "#battle/driver";
import { AutoSkillCastComponent, HealthComponent } from "#battle/world";
import { clock } from "#engine";
import { EventTrigger, GameEvent, ViewKeys } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { DungeonType, RedPointId } from "#server/ids";
import { placeOf } from "#server/rules/arena/ranking";
import { robotPower } from "#server/rules/arena/robots";
import { heroPower } from "#server/rules/hero/attributes";
import type { Player } from "#server/state";
import { type Battles, startBattles } from "#test/battles";
import { ACCOUNT } from "#test/online";
import { ADVERTS } from "./adverts";
import { type Action, action, CHORES, Lobby, nextAction } from "./chores";
import { type BattleKind, Diary, dungeonStage, type Outcome } from "./Diary";

export interface Habits {
  readonly seed: number;
  readonly watchesAdverts: boolean;
  readonly hoursADay: number;
}

/** A slow phone on a slow line; both make the run several times quicker. */
const FRAME_SEC = 1 / 30;
const FRAMES_PER_DELIVERY = 6;

const TAP_SEC = 0.7;
const ADVERT_SEC = 30;
/** Play between two adverts. */
const ADVERT_PAUSE_SEC = 90;
const HOUR_SEC = 3600;
const DAY_MS = 86_400_000;
const FIRST_MORNING = new Date(2026, 4, 4, 9).getTime();
const BATTLE_LIMIT_SEC = 300;
/**
 * The strongest opponent that the player challenges, as a share of the own power. Defence collapses as a duel ends, so
 * that between near equals the timing of one skill decides.
 */
const SAFE_OPPONENT = 0.75;

/**
 * A sensible player: the real client against the real server. The battles are played out. In the lobby
 * the player follows the red points, and sends the requests of the screens without opening them.
 */
export class Playthrough {
  readonly diary = new Diary();
  private days = 0;
  private nextAdvertSec = 0;
  /** After a loss there, the player comes back to a dungeon or the arena a few stages later. */
  private readonly retryFromStage = new Map<BattleKind, number>();

  private constructor(
    readonly battles: Battles,
    private readonly habits: Habits,
  ) {}

  static async start(habits: Habits): Promise<Playthrough> {
    return new Playthrough(await startBattles({ seed: habits.seed, nowMs: FIRST_MORNING }), habits);
  }

  get player(): Player {
    return this.battles.online.control.player({ account: ACCOUNT }) as Player;
  }

  get playedSec(): number {
    return (clock.now() - FIRST_MORNING) / 1000;
  }

  /** One try at the next stage, with all that the player does before it. */
  async playRound(): Promise<void> {
    if (this.playedSec > (this.days + 1) * this.habits.hoursADay * HOUR_SEC) await this.sleep();
    await this.watchAdvert();
    await this.doChores();
    if ((await this.visitDungeon()) || (await this.visitArena())) await this.doChores();
    await this.fightStage();
  }

  fightStage(): Promise<void> {
    return this.fight("stage", this.player.stage, () => this.battles.askForStage());
  }

  private get lobby(): Lobby {
    return new Lobby(this.player, this.serverNow);
  }

  private get serverNow(): number {
    return this.battles.online.control.clock({});
  }

  private async watchAdvert(): Promise<void> {
    const offer = this.habits.watchesAdverts && this.playedSec >= this.nextAdvertSec && nextAction(ADVERTS, this.lobby);
    if (!offer) return;
    await this.perform(offer);
    await this.battles.online.run(ADVERT_SEC, 1);
    this.nextAdvertSec = this.playedSec + ADVERT_PAUSE_SEC;
  }

  private async doChores(): Promise<void> {
    for (let next = nextAction(CHORES, this.lobby); next; next = nextAction(CHORES, this.lobby))
      await this.perform(next);
    void this.battles.online.views.closeUI(ViewKeys.GemShopDrawResultView);
    this.diary.noteNews(this.playedSec, this.player);
  }

  private async perform(wish: Action): Promise<void> {
    const before = this.player;
    await this.send(wish);
    if (isDeepStrictEqual(this.player, before)) throw new Error(`${JSON.stringify(wish)} has changed nothing`);
  }

  private send({ name, record }: Action): Promise<void> {
    NetUtil.send(c2s_proto_id[`c2s_${name}`], record);
    return this.battles.online.run(TAP_SEC, TAP_SEC);
  }

  private isReadyFor(kind: BattleKind): boolean {
    return this.player.stage >= (this.retryFromStage.get(kind) ?? 0);
  }

  private async visitDungeon(): Promise<boolean> {
    const { player, lobby } = this;
    for (const [kind, type, firstRow] of [
      ["treasure", DungeonType.TYPE1, 1],
      ["abyss", DungeonType.TYPE2, 1001],
    ] as const) {
      const row = player.dungeons[type] ?? firstRow;
      if (!lobby.lit(RedPointId.DungeonType, type) || !this.isReadyFor(kind)) continue;
      if (dungeonStage(row) > player.stage) continue;
      await this.fight(kind, row, () => this.battles.askForDungeon(type, row));
      return true;
    }
    return false;
  }

  /** Challenges the strongest of those above who is clearly weaker, or else the weakest of them. */
  private async visitArena(): Promise<boolean> {
    if (!this.lobby.lit(RedPointId.Arena) || !this.isReadyFor("arena")) return false;
    await this.send(action("arena_rank_info", {}));
    const { arena } = this.player;
    const above = arena.robots.slice(0, Math.max(1, placeOf(arena) - 1));
    const opponent =
      above.find((robot) => robotPower(arena.model, robot) < SAFE_OPPONENT * heroPower(this.player)) ?? above.at(-1)!;
    await this.fight("arena", opponent.id, () => this.battles.askForDuel(opponent.id, arena.area));
    return true;
  }

  private async fight(kind: BattleKind, id: number, ask: () => void): Promise<void> {
    const { battles, player, playedSec: startSec } = this;
    const { online } = battles;
    ask();
    await this.until(() => online.isOpen(ViewKeys.PlayCtrlView));
    const outcome = await this.watchFight();
    this.diary.noteBattle({ kind, id, player, startSec, endSec: this.playedSec, ...outcome });
    if (!outcome.won) this.retryFromStage.set(kind, player.stage + 2);

    await online.run(2 * TAP_SEC, TAP_SEC);
    void online.views.closeUI(ViewKeys.BattleResultView);
    await this.until(() => !battles.isRunning && !online.isOpen(ViewKeys.EnterBattleView));
    // The records of the test's helpers would grow without end.
    vi.clearAllMocks();
    online.control.requests();
    online.game.sounds.length = 0;
  }

  /** Until the result screen opens. The player always takes on the chase monster. */
  private async watchFight(): Promise<Outcome> {
    const { online, hero, scene } = this.battles;
    // Skills are cast as in automatic mode, which is a little worse than by hand.
    hero.getComponent(AutoSkillCastComponent)!.requireAutoBattleEnabled = false;
    const health = hero.getComponent(HealthComponent)!;
    const waves = scene.waveSpawnSystemRef;
    let lowestLife = 1;
    let bossSec = 0;
    let isChased = false;
    await this.until(() => {
      if (online.isOpen(ViewKeys.StageExtraMonsterView)) {
        isChased = true;
        void online.views.closeUI(ViewKeys.StageExtraMonsterView);
        EventTrigger.dispatch(GameEvent.StageExtraMonsterFight);
      }
      if (!isChased) lowestLife = Math.min(lowestLife, health.current / health.max);
      if (waves?.isBossWave && waves.status === "fighting") bossSec += FRAME_SEC * FRAMES_PER_DELIVERY;
      return online.isOpen(ViewKeys.BattleResultView);
    });
    const { win } = online.views.getUI(ViewKeys.BattleResultView)!.param as BattleResultParam;
    return { won: win === true, lowestLife, bossSec };
  }

  private async until(condition: () => boolean): Promise<void> {
    const { online } = this.battles;
    const limitSec = this.playedSec + BATTLE_LIMIT_SEC;
    while (!condition()) {
      if (this.playedSec > limitSec) throw new Error(`Stuck at stage ${this.player.stage}: ${condition}`);
      for (let frame = 1; frame < FRAMES_PER_DELIVERY; frame++) await online.game.step(FRAME_SEC);
      await online.run(FRAME_SEC, FRAME_SEC);
    }
  }

  /** Until the next morning. Only the server's clock moves: the device's counts the time played. */
  private async sleep(): Promise<void> {
    const restMs = FIRST_MORNING + ++this.days * DAY_MS - this.serverNow;
    this.battles.online.control.clock({ add: restMs });
    await this.battles.online.run(1, 1);
  }
}
