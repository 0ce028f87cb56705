import { expect } from "vitest";
import { type Component, EditBox, GameNode, ScrollView, scenes, Toggle } from "#engine";
import { AutoBattle, Context, type UIKey, ViewBase, ViewKeys } from "#framework";
import { WebSocketService } from "#net";
import { longEquals } from "#protocol";
import type { ArenaView } from "#screens/arena/ladder/ArenaView";
import type { DungeonDesParam } from "#screens/dungeon/detail/DungeonDesModel";
import type { RuneComposeView } from "#screens/rune/forge/RuneComposeView";
import type { RuneAttrParam } from "#screens/rune/totals/RuneAttrModel";
import type { MailDesView } from "#screens/social/mail/MailDesView";
import type { MailListView } from "#screens/social/mail/MailListView";
import type { OnlineGame } from "../online";
import type { Dice } from "./Dice";
import { isFighting, type Monkey } from "./Monkey";
import { DAY_MS } from "./players";
import { FLYING_CHEST, openScreens, type ScreenName, shownBelow } from "./sight";

/** Longer than the taps take whose answers are to be lost. */
const HELD_MS = 60_000;
/** One refused attempt to reconnect, the next one, and an advert that was still playing. */
const RESUME_SEC = 4;
const TRANSITION_SEC = 0.5;

/** Steps of a log-in, a battle or a dialogue, which the player cannot open at will. */
const STEPS = /^(Loading|Login|SeletServer|EnterBattle|PlayCtrl|BattleResult|Guide|CommonTip|AdJumpTip)View$/;

/** The fields of a view that show what the player has picked on it, which a new screen does not know. */
const PICKS: { readonly [Name in ScreenName]?: readonly string[] } = {
  Dungeon2ListView: ["levelTip"],
  RuneBag: ["wearTip"],
  RuneBreak: ["rewardValue"],
  RuneStrengthen: ["lv", "upTip", "rate", "costValue"],
  SkinView: ["nameLabel", "unlockTip", "attrLabel", "selectTip"],
};
const COUNTDOWN = /\d\d:\d\d(:\d\d)?/;

/** For a screen whose parameter is a piece of the player's state: what its opener would pass now. */
const CURRENT_PARAMS: { readonly [Name in ScreenName]?: (online: OnlineGame, param: never) => object } = {
  DungeonDesView: (_online, { dungeonType, dungeonInfo }: DungeonDesParam) => ({
    dungeonType: dungeonType ?? dungeonInfo?.type,
  }),
  RuneAttr: ({ player }, { showAll }: RuneAttrParam) => ({
    attrList: showAll ? player.attrList : player.runeAttrList,
    showAll,
  }),
  MailDesView: ({ views }, { mail }: MailDesView["param"]) => {
    const { mailList } = (views.getUI(ViewKeys.MailListView) as MailListView).viewModel.model;
    return { mail: mailList.find(({ id }) => longEquals(id, mail.id)) ?? {} };
  },
  ArenaRankRewardView: ({ views }) => ({ arena_id: (views.getUI(ViewKeys.ArenaView) as ArenaView).viewModel.areaId }),
};

/**
 * The answers to the monkey's next taps die with the socket, and days may pass until the line is back. Then every open
 * screen must show the texts of the same screen opened anew. It ends with only the lowest screen open.
 */
export async function checkResume(online: OnlineGame, monkey: Monkey, dice: Dice): Promise<void> {
  if (!isAtRest()) return;
  await loseAnswers(online, monkey, dice);
  if (!isAtRest()) return;

  monkey.note("compares the screens with new ones");
  emptyForge(online);
  await scrollListsToTop(monkey);
  // All are read first: the answers that a new screen asks for reach the old ones too.
  const screens = openScreens().map((name) => {
    const view = online.views.getUI(ViewKeys[name])!;
    const param = CURRENT_PARAMS[name]?.(online, view.param as never) ?? view.param;
    return { name, view, param, texts: textsOf(name, view) };
  });
  for (const screen of screens.toReversed()) {
    const view = await reopen(online, monkey, ViewKeys[screen.name], screen.view, screen.param);
    await scrollListsToTop(monkey);
    expect(screen.texts, `what ${screen.name} shows after a resume`).toEqual(textsOf(screen.name, view));
    if (screen === screens[0]) return;
    view.close();
    await monkey.wait(TRANSITION_SEC);
  }
}

function isAtRest(): boolean {
  const session = Context.requireService(WebSocketService);
  const isOnline = session.isConnected() && !session.isRecovering;
  const isPlayingAlone = isFighting() || Context.requireService(AutoBattle).enabled;
  return isOnline && !isPlayingAlone && !openScreens().some((name) => STEPS.test(name));
}

async function loseAnswers({ control }: OnlineGame, monkey: Monkey, dice: Dice): Promise<void> {
  monkey.note("gets no more answers");
  control.lag({ ms: HELD_MS });
  await monkey.explore(dice.between(0, 3));
  control.drop({ refuse: 1 });
  control.lag({ ms: 0 });
  await monkey.wait(TRANSITION_SEC);
  const days = dice.pick([0, 0, 1, 7]);
  monkey.note(`is away for ${days} days`);
  control.clock({ add: days * DAY_MS });
  await monkey.wait(RESUME_SEC);
}

/** The picked fragments go back into the list, where a new forge has them. */
function emptyForge({ views }: OnlineGame): void {
  const forge = views.getUI(ViewKeys.RuneCompose) as RuneComposeView | null;
  forge?.onClickCost2();
  forge?.onClickCost1();
}

/** In the same place, and with the same tabs and switches on. */
async function reopen({ views }: OnlineGame, monkey: Monkey, key: UIKey, old: ViewBase, param: object) {
  const { parent } = old.node;
  const switches = togglesOf(old).map(({ checked }) => checked);
  old.close();
  const [view] = await Promise.all([views.openUIInParent(key, parent, param), monkey.wait(TRANSITION_SEC)]);
  for (const [index, toggle] of togglesOf(view).entries()) toggle.checked = switches[index];
  await monkey.wait(TRANSITION_SEC);
  return view;
}

/** A list has cells only for the entries in sight, and a cell may need a moment to draw itself. */
async function scrollListsToTop(monkey: Monkey): Promise<void> {
  for (const list of scenes.root!.findComponents(ScrollView)) {
    list.stop();
    list.jump(0, 0);
    list.scrolled.emit(list);
  }
  await monkey.wait(0);
}

/** Without the screen's pages, its picks, typed texts and the digits of countdowns. */
function textsOf(name: ScreenName, view: ViewBase): string[] {
  const picks = (PICKS[name] ?? []).map((field): Component | GameNode => Reflect.get(view, field));
  const skipped = [...pagesOf(view), ...view.node.findComponents(EditBox), ...picks];
  const skippedNodes = skipped.map((part) => (part instanceof GameNode ? part : part.node));
  return shownBelow(view.node, skippedNodes)
    .filter(({ path, text }) => text !== "" && !path.includes(FLYING_CHEST))
    .map(({ path, text }) => `${path} ${text.replace(COUNTDOWN, "…")}`)
    .sort();
}

const pagesOf = (view: ViewBase) => view.node.findComponents(ViewBase).filter((page) => page !== view);

/** Without those of its pages. */
function togglesOf(view: ViewBase): Toggle[] {
  const ofPages = pagesOf(view).flatMap(({ node }) => node.findComponents(Toggle));
  return view.node.findComponents(Toggle).filter((toggle) => !ofPages.includes(toggle));
}
