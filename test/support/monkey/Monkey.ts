import { ECSManager } from "#battle/driver";
import { isAlive } from "#battle/world";
import { clock, type Point, view } from "#engine";
import { Context, ViewKeys } from "#framework";
import { Relogin, WebSocketService } from "#net";
import { Battles } from "../battles";
import { ACCOUNT, type OnlineGame } from "../online";
import type { Dice } from "./Dice";
import { Memory } from "./Memory";
import { LAGS_MS, MISHAPS } from "./mishaps";
import { editBoxOf, isDraggable, openScreens, reachableTargets, type Target } from "./sight";

/** A slow phone's frame, which also makes the runs short. */
const FRAME_SEC = 1 / 20;
/** From a second tap within the same frame to a look at the screen. */
const PAUSES_SEC = [0, 0.05, 0.15, 0.5, 0.5, 0.5, 0.5, 1];
const BATTLE_PAUSES_SEC = [0.05, 0.5, 2, 5];
/** Long enough for a screen to open or close. */
const TRANSITION_SEC = 0.5;
const RESULT_READING_SEC = 4;
/** The four requests of a first log-in on the slowest line. */
const LOG_IN_SEC = (4 * Math.max(...LAGS_MS)) / 1000;
const MISHAP_RATIO = 0.04;
/** Longer than every time-out and every automatic reconnect together with a battle. */
const PATIENCE_SEC = 600;
/** A hero with much life and little attack would outlast the patience, in a fight that is not stuck. */
const LONGEST_FIGHT_SEC = 300;
const TEXTS = ["", " ", "EMBER", "VIP666", "WINGS", "0", "-1", "<b>余火</b>", "🔥".repeat(300)];

/** Plays with a finger and without a plan. It sees only what a touch can reach. */
export class Monkey {
  /** Everything that it did and that happened to it. */
  readonly diary: string[] = [];
  /** Called after every frame. */
  onFrame = (): void => {};
  /** Called after every action of `explore`. */
  onAction = (): void => {};
  private readonly memory: Memory;
  private readonly startMs = clock.now();

  constructor(
    private readonly online: OnlineGame,
    private readonly dice: Dice,
  ) {
    this.memory = new Memory(dice);
  }

  async explore(actions: number): Promise<void> {
    for (let i = 0; i < actions; i++) {
      if (this.dice.chance(MISHAP_RATIO)) await this.meetMishap();
      const targets = reachableTargets();
      if (targets.length === 0 || this.dice.chance(0.05)) await this.fumble();
      else await this.tryOneOf(targets);
      this.onAction();
    }
  }

  /** With nothing but taps, and waiting where a fight is on. Throws when there is no way. */
  async returnToLobby(): Promise<void> {
    this.note("looks for the lobby");
    const sinceMs = clock.now();
    for (let targets = reachableTargets(); !isLobby(targets); ) {
      const waitedSec = (clock.now() - sinceMs) / 1000;
      if (waitedSec > PATIENCE_SEC) throw new Error(`There is no way out of ${openScreens().join(", ")}`);
      if (waitedSec > LONGEST_FIGHT_SEC) this.weakenHero();
      const isWatching = isFighting() && targets.every(({ path }) => !/Extra|Result|Tip|Guide|ReConnect/.test(path));
      const target = targets.length === 0 || isWatching ? null : this.chooseWayOut(targets);
      if (target) this.use(target);
      await this.wait(TRANSITION_SEC);
      await this.waitForLogIn();
      targets = reachableTargets();
      if (target) this.memory.left(target, isLobby(targets) ? null : targets);
    }
  }

  /** Throws everything away and starts at the loading screen, whatever is under way. */
  async reload(): Promise<void> {
    this.note("reloads");
    Context.requireService(Relogin).relogin("reload");
    await this.wait(TRANSITION_SEC);
  }

  /** From the lobby and back, undisturbed, and with a look at the result. */
  async fightOnce(): Promise<void> {
    this.use(reachableTargets().find(isStartButton)!);
    const prompts = [ViewKeys.BattleResultView, ViewKeys.StageExtraMonsterView];
    for (let sec = 0; sec < PATIENCE_SEC && !prompts.some((key) => this.online.isOpen(key)); sec++) await this.wait(1);
    await this.wait(RESULT_READING_SEC);
    await this.returnToLobby();
  }

  /** The console has no button. */
  async openConsole(): Promise<void> {
    this.note("presses G");
    this.online.game.key("KeyG");
    await this.wait(TRANSITION_SEC);
  }

  async wait(sec: number): Promise<void> {
    await this.online.game.settle();
    for (let passed = 0; passed < sec - 1e-6; passed += FRAME_SEC) {
      await this.online.run(FRAME_SEC, FRAME_SEC);
      this.onFrame();
    }
  }

  note(what: string): void {
    this.diary.push(`${((clock.now() - this.startMs) / 1000).toFixed(2)} ${what}`);
  }

  private weakenHero(): void {
    const hero = ECSManager.instance?.scene?.playerEntity;
    if (hero && isAlive(hero)) new Battles(this.online).weaken(hero);
  }

  /** Choosing the server again would begin the log-in anew. */
  private async waitForLogIn(): Promise<void> {
    const isLoggingIn = () =>
      this.online.isOpen(ViewKeys.LoginView) && Context.requireService(WebSocketService).isConnected();
    for (let sec = 0; sec < LOG_IN_SEC && isLoggingIn(); sec++) await this.wait(1);
  }

  /** The log-in takes two steps, of which the first shows no progress. */
  private chooseWayOut(targets: readonly Target[]): Target {
    const isEmptyAccount = (target: Target) => target.path.startsWith("LoginView") && editBoxOf(target)?.text === "";
    return targets.find(isEmptyAccount) ?? this.memory.chooseToLeave(targets);
  }

  private async tryOneOf(targets: readonly Target[]): Promise<void> {
    const { dice } = this;
    const target = this.memory.chooseToExplore(targets);
    if (dice.chance(isDraggable(target) ? 0.8 : 0.05)) await this.drag(target, target.path);
    else this.use(target);
    if (dice.chance(0.15)) {
      await this.wait(dice.pick([0, 0.05, 0.15]));
      this.tap(target, "the same spot");
    }
    const pause = dice.pick(isFighting() ? BATTLE_PAUSES_SEC : PAUSES_SEC);
    await this.wait(pause);
    if (pause >= TRANSITION_SEC) this.memory.explored(target, targets, reachableTargets());
  }

  /** Anywhere, whether there is something or not. */
  private async fumble(): Promise<void> {
    if (this.dice.chance(0.5)) this.tap(this.anywhere(), "anywhere");
    else await this.drag(this.anywhere(), "anywhere");
    await this.wait(TRANSITION_SEC);
  }

  private use(target: Target): void {
    const box = editBoxOf(target);
    this.tap(target, target.path);
    if (!box) return;
    // Another account would be another player.
    const text = this.online.isOpen(ViewKeys.LoginView) ? ACCOUNT : this.dice.pick(TEXTS);
    this.note(`types "${text.slice(0, 12)}"`);
    box.finish(text);
  }

  private tap({ x, y }: Point, what: string): void {
    this.note(`taps ${what}`);
    this.online.game.press(x, y);
    this.online.game.release();
  }

  /** Over several frames, in which the screen may change beneath the finger. */
  private async drag(from: Point, what: string): Promise<void> {
    const { game } = this.online;
    const to = this.anywhere();
    const frames = this.dice.between(1, 8);
    this.note(`drags from ${what}`);
    game.press(from.x, from.y);
    for (let frame = 1; frame <= frames; frame++) {
      game.move(from.x + ((to.x - from.x) * frame) / frames, from.y + ((to.y - from.y) * frame) / frames);
      await this.wait(FRAME_SEC);
    }
    game.release();
  }

  private anywhere(): Point {
    return { x: this.dice.between(0, view.width), y: this.dice.between(0, view.height) };
  }

  private async meetMishap(): Promise<void> {
    const name = this.dice.weighted(Object.entries(MISHAPS).map(([name, [, weight]]) => [name, weight]));
    this.note(name);
    await MISHAPS[name][0](this.online, this.dice);
  }
}

const isStartButton = ({ path }: Target): boolean => /^FightUIView\/.*btnStart$/.test(path);

export const isFighting = (): boolean => Boolean(ECSManager.instance?.scene);

export function isLobby(targets = reachableTargets()): boolean {
  return !isFighting() && targets.some(isStartButton);
}
