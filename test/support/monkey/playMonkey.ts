import { expect } from "vitest";
import { ResourceId } from "#data";
import { Button, scenes } from "#engine";
import { AutoBattle, Context, ViewKeys } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import type { FightUIView } from "#screens/lobby/fight/FightUIView";
import type { Player } from "#server/state";
import { ACCOUNT, type OnlineGame, startOnline } from "../online";
import { playerSnapshot } from "../playerSnapshot";
import { Spending } from "../Spending";
import { checkWonStages } from "../wonStages";
import { Complaints } from "./Complaints";
import { checkResume } from "./checkResume";
import { Dice } from "./Dice";
import { census, Leftovers } from "./Leftovers";
import { isLobby, Monkey } from "./Monkey";
import { LAGS_MS, playOnFicklePlatform } from "./mishaps";
import { PLAYERS } from "./players";
import { FLYING_CHEST, openScreens, SCREEN_NAMES, type ScreenName, shownBelow } from "./sight";

export interface MonkeyRun {
  seed: number;
  player: keyof typeof PLAYERS;
  /** Each is some dozens of actions and the way back to the lobby. */
  rounds: number;
  /** Ends the run early, once all of these have been open. */
  goal?: readonly ScreenName[];
}

export interface MonkeyReport {
  seen: Set<ScreenName>;
  diary: string[];
}

/** Keys that nothing in the game opens. */
const NEVER_OPENED: readonly ScreenName[] = ["BattleView", "ArenaBattleResultView", "CreateRoleView"];

export const REACHABLE_SCREENS = SCREEN_NAMES.filter((name) => !NEVER_OPENED.includes(name));

const ROUNDS_BETWEEN_AUDITS = 5;
/** Longer than a late answer, a toast or a time-out takes. */
const CALM_SEC = 12;
const LATE_ANSWERS_SEC = Math.max(...LAGS_MS) / 1000 + 0.5;
const BROKEN_TEXT = /NaN|undefined|null|Infinity|\[object|\{\w*\}|\d\.\d{5}|\de\+\d/;
const DIARY_LINES_SHOWN = 40;

/**
 * Lets a monkey loose on the whole game. Nothing may complain, every screen must have a way out, nothing may be left
 * behind, and the client must hold and show what the server holds. The same run always does the same.
 */
export async function playMonkey({ seed, player, rounds, goal }: MonkeyRun): Promise<MonkeyReport> {
  const dice = new Dice(seed);
  const online = await startOnline({ seed, tutorial: player === "new" });
  const monkey = new Monkey(online, dice);
  const leftovers = new Leftovers();
  const spending = new Spending();
  const seen = new Set<ScreenName>();
  const complaints = new Complaints((line) => monkey.note(`hears ${line.split("\n")[0]}`));
  monkey.onFrame = () => {
    if (complaints.lines.length > 0) throw new Error(`The game complains: ${complaints.lines[0]}`);
    for (const name of openScreens()) {
      seen.add(name);
      leftovers.watch(name, online.views.getUI(ViewKeys[name])!);
    }
  };
  monkey.onAction = () => {
    checkTexts(online);
    spending.check();
  };
  online.control.seed({ value: seed });
  playOnFicklePlatform(dice);
  PLAYERS[player](online.control, dice);

  try {
    await monkey.reload();
    await monkey.returnToLobby();
    await monkey.fightOnce();
    await monkey.openConsole();
    for (let round = 1; round <= rounds && !goal?.every((name) => seen.has(name)); round++) {
      await monkey.explore(dice.between(20, 80));
      await checkResume(online, monkey, dice);
      if (dice.chance(0.1)) await monkey.reload();
      await monkey.returnToLobby();
      checkWonStages(online);
      if (round % ROUNDS_BETWEEN_AUDITS === 0) await audit(online, monkey);
      else await compareWithServer(online, monkey);
      online.control.lag({ ms: dice.pick(LAGS_MS) });
    }
    await audit(online, monkey);
    spending.check();
    expect(await leftovers.retainedScreens(), "closed screens that are still in memory").toEqual([]);
  } catch (error) {
    const diary = withoutRepeats(monkey.diary).slice(-DIARY_LINES_SHOWN).join("\n");
    throw new Error(`The monkey with seed ${seed} found a fault after:\n${diary}`, { cause: error });
  }
  return { seen, diary: monkey.diary };
}

const lobbyOf = (online: OnlineGame) => online.views.getUI(ViewKeys.FightUIView) as FightUIView;

/** What a missing value or a slip in a sum looks like on the screen. */
function checkTexts(online: OnlineGame): void {
  const toasts = online.toasts.splice(0).map((text) => ({ path: "a toast", text }));
  const broken = [...shownBelow(scenes.at("UI")!), ...toasts].find(({ text }) => BROKEN_TEXT.test(text));
  if (broken) throw new Error(`${broken.path} says "${broken.text}"`);
}

/** Texts, entries and badges, but not the flying chest. */
function lobbyLook(online: OnlineGame): string[] {
  return shownBelow(online.screen(ViewKeys.MainUI))
    .map(({ path, text }) => `${path} ${text}`)
    .filter((line) => !line.includes(FLYING_CHEST))
    .sort();
}

/** Every reconnect fetches the player anew and so hides a lost push: this looks more often than the audit. */
async function compareWithServer(online: OnlineGame, monkey: Monkey): Promise<void> {
  if (Context.requireService(AutoBattle).enabled) return;
  online.control.lag({ ms: 0 });
  await monkey.wait(LATE_ANSWERS_SEC);
  if (!isLobby()) return;
  const held = await heldByClient(online);
  NetUtil.send(c2s_proto_id.c2s_player_info, {});
  await online.run(0.1);
  expect(held, "what the client holds of the player").toEqual(await heldByClient(online));
}

/** A lobby that was played in must equal one that was just logged in to, which shows what the server holds. */
async function audit(online: OnlineGame, monkey: Monkey): Promise<void> {
  online.control.lag({ ms: 0 });
  await comeToRest(online, monkey);
  // A session that only looks alive misses this.
  online.control.give({ rewards: [[ResourceId.Gold, 1]] });
  const start = lobbyOf(online).btnStart.getComponent(Button)!;
  expect(start.interactable, "the start button works").toBe(true);
  const played = {
    player: await heldByClient(online),
    look: lobbyLook(online),
    census: census(online),
    isGuided: online.isOpen(ViewKeys.GuideView),
  };

  await monkey.reload();
  await comeToRest(online, monkey);
  expect(played.player, "what the client holds of the player").toEqual(await heldByClient(online));
  expect(played.look, "what the lobby shows").toEqual(lobbyLook(online));
  if (played.isGuided || online.isOpen(ViewKeys.GuideView)) return;
  expect(played.census, "listeners, timers and nodes").toEqual(census(online));
}

async function heldByClient(online: OnlineGame): Promise<unknown> {
  // Only their own screen asks for the suits.
  NetUtil.send(c2s_proto_id.c2s_equip_appearance_suit_info, {});
  await online.run(0.05);
  // The flying chest comes and goes by the clock, so it is compared at once.
  const { row, until } = (online.control.player({ account: ACCOUNT }) as Player).adBox;
  expect(online.player.adBox?.end_timestamp, "the flying chest").toBe(row > 0 ? until : undefined);
  return { ...(playerSnapshot() as object), adBox: null };
}

async function comeToRest(online: OnlineGame, monkey: Monkey): Promise<void> {
  do {
    await monkey.returnToLobby();
    Context.requireService(AutoBattle).setEnabled(false);
    lobbyOf(online).autoBatle.checked = false;
    await monkey.wait(CALM_SEC);
  } while (!isLobby());
}

/** A monkey that is stuck does the same for minutes. */
function withoutRepeats(diary: readonly string[]): string[] {
  const deedOf = (line = "") => line.slice(line.indexOf(" "));
  return diary.filter((line, index) => deedOf(line) !== deedOf(diary[index - 1]));
}
