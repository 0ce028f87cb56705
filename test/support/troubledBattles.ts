import { expect, vi } from "vitest";
import { GameScene } from "#battle/driver/scene/GameScene";
import { isAlive, UnitNodePool } from "#battle/world";
import { assets, Button, type GameNode, random, scenes } from "#engine";
import { assetHost } from "#engine/assets/AssetHost";
import { AutoBattle, Context, GameUtil, type UIKey, ViewKeys, ViewService } from "#framework";
import { Relogin, WebSocketService } from "#net";
import { c2s_proto_id as c2s } from "#protocol";
import type { FightUIView } from "#screens/lobby/fight/FightUIView";
import { type Battles, startBattles } from "./battles";
import { playerSnapshot } from "./playerSnapshot";
import { Spending } from "./Spending";
import { checkWonStages } from "./wonStages";

/** A slow phone's frame, which also makes the runs short. */
const FRAME_SEC = 1 / 20;
/** Longer than every time-out and every automatic reconnect together with a battle. */
const PATIENCE_SEC = 400;
/** The lobby must stay for this long; a late answer could still start a battle. */
const CALM_SEC = 12;

const BATTLE_REQUESTS = [
  c2s.c2s_enter_scene,
  c2s.c2s_kill_monster,
  c2s.c2s_pass_waves_id,
  c2s.c2s_fail_stage_id,
  c2s.c2s_dungeon_enter,
  c2s.c2s_dungeon_pass_success,
  c2s.c2s_dungeon_pass_fail,
  c2s.c2s_arena_challenge,
  c2s.c2s_arena_challenge_result,
];

const BATTLE_SCREENS = [
  ViewKeys.EnterBattleView,
  ViewKeys.PlayCtrlView,
  ViewKeys.StageExtraMonsterView,
  ViewKeys.BattleResultView,
];

export const BATTLE_PREFABS: readonly Pick<UIKey, "bundle" | "path">[] = [
  ...BATTLE_SCREENS,
  ...["prefab/Game", "prefab/unit", "prefab/dropItem"].map((path) => ({ bundle: "battle", path })),
];

const pick = <T>(options: readonly T[]): T => options[Math.floor(random.next() * options.length)]!;

/** Each arranges the player, then gives what starts the battle. */
export const BATTLES = {
  "a won stage": (battles) => arrange(battles, 1, 10, () => tapStart(battles)),
  "a lost stage": (battles) => arrange(battles, 30, 1, () => tapStart(battles)),
  "a stage with a chase": (battles) => arrange(battles, 5, 60, () => tapStart(battles)),
  "an automatic stage": (battles) => arrange(battles, 5, 60, () => Context.requireService(AutoBattle).setEnabled(true)),
  "a dungeon": (battles) => arrange(battles, 30, pick([1, 60]), () => battles.askForDungeon()),
  "a dungeon beside the automatic loop": (battles) =>
    arrange(battles, 30, 60, () => {
      Context.requireService(AutoBattle).setEnabled(true);
      battles.askForDungeon();
    }),
  "a duel": (battles) => arrange(battles, 30, 30, () => battles.askForDuel(pick([900001, 900049]))),
} satisfies Record<string, (battles: Battles) => Promise<() => void>>;

export const TROUBLES = {
  "the socket drops": ({ online }) => online.control.drop({ refuse: pick([0, 0, 2]) }),
  "the server is gone for good": ({ online }) => online.control.drop({ refuse: 10 }),
  "the server refuses": ({ online }) => {
    for (const cmd of BATTLE_REQUESTS) online.control.error({ cmd, code: 1 });
  },
  "the server is silent": ({ online }) => {
    for (const cmd of BATTLE_REQUESTS) online.control.mute({ cmd });
  },
  "the server is slow": ({ online }) => {
    for (const cmd of BATTLE_REQUESTS) online.control.delay({ cmd, ms: pick([300, 4000, 11_000]) });
  },
  "the line lags": ({ online }) => online.control.lag({ ms: pick([5500, 7500]) }),
  "the player is kicked": ({ online }) => online.control.kick(),
  "the page is hidden": ({ online }) => online.hide(60),
  "a prefab fails to load": () => breakPrefab(pick(BATTLE_PREFABS)),
  "the line is dead, then drops": ({ online }) => online.loseLine(pick([5, 30])),
} satisfies Record<string, (battles: Battles) => unknown>;

/** When the trouble comes: once the condition holds, and then up to so many seconds later. */
export const MOMENTS = {
  "before the request": { when: () => true, withinSec: 0 },
  "in the entry": { when: ({ isRunning }) => isRunning, withinSec: 1.2 },
  "in the fight": { when: ({ online }) => online.isOpen(ViewKeys.PlayCtrlView), withinSec: 15 },
  "at the end": { when: isDecided, withinSec: 3 },
  "at the result": { when: ({ online }) => online.isOpen(ViewKeys.BattleResultView), withinSec: 2 },
} satisfies Record<string, { when: (battles: Battles) => boolean; withinSec: number }>;

export interface TroubledBattle {
  battle: keyof typeof BATTLES;
  trouble: (battles: Battles) => unknown;
  moment: keyof typeof MOMENTS;
  seed: number;
}

/** Until the test ends or the mock is restored. */
export function breakPrefab({ bundle, path }: Pick<UIKey, "bundle" | "path">): void {
  const broken = `${bundle}/${path}.`;
  const host = assetHost();
  const read = host.json;
  // The pool outlives a game, and with it the prefab that an earlier test has loaded.
  UnitNodePool["instance"] = null;
  expect(assets.bundle(bundle)!.fileOf(path)).toContain(broken);
  vi.spyOn(host, "json").mockImplementation((file) =>
    file.startsWith(broken) ? Promise.reject(new Error("The network is down")) : read(file),
  );
}

/**
 * Plays one battle, meets the trouble, and taps whatever the game offers. The player must come to rest in the lobby,
 * have seen one result of it at most, hold what the server holds, and be able to fight again.
 */
export async function playTroubledBattle({ battle, trouble, moment, seed }: TroubledBattle): Promise<void> {
  const battles = await startBattles({ seed });
  const { online } = battles;
  for (const level of ["warn", "error"] as const) vi.spyOn(console, level).mockImplementation(() => {});
  const opened = vi.spyOn(ViewService.prototype, "openUI");
  const entered = vi.spyOn(GameScene.prototype, "initialize");
  const spending = new Spending();
  const start = await BATTLES[battle](battles);
  const player = new PatientPlayer(battles);

  // 1. The battle and its trouble.
  if (moment === "before the request") await trouble(battles);
  start();
  if (moment !== "before the request") {
    await player.playUntil(() => MOMENTS[moment].when(battles));
    await player.play(GameUtil.getRandomFloat(0, MOMENTS[moment].withinSec));
    await trouble(battles);
  }
  await player.playUntil(() => player.calmSec >= CALM_SEC);
  // The automatic loop may have begun another battle while the player was away.
  const results = opened.mock.calls.filter(([key]) => key === ViewKeys.BattleResultView);
  expect(results.length).toBeLessThanOrEqual(battle.includes("automatic") ? entered.mock.calls.length : 1);
  expect(scenes.at("Game")).toBeNull();
  checkWonStages(online);
  spending.check();

  // 2. A new log-in tells what the server holds.
  online.control.lag({ ms: 0 });
  const held = playerSnapshot();
  const isStartLocked = () => online.isOpen(ViewKeys.FightUIView) && !startButton(battles).interactable;
  expect(isStartLocked()).toBe(false);
  Context.requireService(Relogin).relogin("compare");
  await online.logIn();
  expect(held).toEqual(playerSnapshot());
}

/** Answers every prompt after a moment's thought, and otherwise waits. */
class PatientPlayer {
  /** For how long the player has been in the lobby with nothing under way. */
  calmSec = 0;
  private thinkingSec = 0;
  private hasSeenBattle = false;

  constructor(private readonly battles: Battles) {}

  async play(sec: number): Promise<void> {
    for (let passed = 0; passed < sec; passed += FRAME_SEC) await this.step();
  }

  async playUntil(condition: () => boolean): Promise<void> {
    for (let passed = 0; !condition(); passed += FRAME_SEC) {
      if (passed > PATIENCE_SEC) throw new Error(`The player is stuck: ${this.describe()}`);
      await this.step();
    }
  }

  private async step(): Promise<void> {
    const { online, isRunning } = this.battles;
    await online.run(FRAME_SEC, FRAME_SEC);
    this.calmSec = this.isInLobby() ? this.calmSec + FRAME_SEC : 0;
    // One round of the automatic loop is enough.
    this.hasSeenBattle ||= isRunning;
    if (this.hasSeenBattle && this.calmSec > 0) Context.requireService(AutoBattle).setEnabled(false);

    if (online.isOpen(ViewKeys.LoginView)) return online.logIn();
    const button = this.offeredButton();
    this.thinkingSec = button ? this.thinkingSec + FRAME_SEC : 0;
    if (!button || this.thinkingSec < 1.5) return;
    this.thinkingSec = 0;
    online.game.tap(button);
  }

  private offeredButton(): GameNode | null {
    const on = (key: UIKey, name: string) => this.battles.online.views.getUI(key)?.node.findByName(name);
    const retry = scenes.root?.findByName("retryBtn");
    return (
      (retry?.shown ? retry : null) ??
      on(ViewKeys.CommonTipView, "sureBtn") ??
      on(ViewKeys.BattleResultView, "btnSure") ??
      on(ViewKeys.StageExtraMonsterView, pick(["btnSure", "btnExit"])) ??
      null
    );
  }

  private isInLobby(): boolean {
    const { online, isRunning } = this.battles;
    const session = Context.requireService(WebSocketService);
    if (isRunning || !session.isConnected() || session.isRecovering) return false;
    if (BATTLE_SCREENS.some((key) => online.isOpen(key))) return false;
    return online.isOpen(ViewKeys.MainUI) || online.isOpen(ViewKeys.ArenaView);
  }

  private describe(): string {
    const { online, isRunning } = this.battles;
    const screens = Object.entries(ViewKeys).flatMap(([name, key]) => (online.isOpen(key) ? [name] : []));
    const { statusText } = Context.requireService(WebSocketService).getStateSnapshot();
    return `${screens}; battle: ${isRunning && this.battles.scene.waveSpawnSystemRef?.status}; ${statusText}`;
  }
}

async function arrange({ online }: Battles, stage: number, lv: number, start: () => void): Promise<() => void> {
  online.control.set({ values: { stage, lv } });
  await online.run();
  return start;
}

function startButton({ online }: Battles): Button {
  return (online.views.getUI(ViewKeys.FightUIView) as FightUIView).btnStart.getComponent(Button)!;
}

function tapStart(battles: Battles): void {
  battles.online.game.tap(startButton(battles).node);
}

/** The fight is over, and its result is still to come. */
function isDecided(battles: Battles): boolean {
  if (!battles.isRunning) return false;
  const { waveSpawnSystemRef: stage, arenaBattleActive, playerEntity } = battles.scene;
  if (arenaBattleActive)
    return battles.scene.entities.some((unit) => !isAlive(unit)) || !playerEntity || battles.scene.battleUpdatePaused;
  return stage?.status === "all_cleared" || stage?.status === "ended";
}
