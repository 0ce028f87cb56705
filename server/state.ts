import type { AttributePair } from "#data/rows";
import type { s2c_arena_challenge_result, t_reward } from "#protocol";

/** How much there is of each id. */
export type Amounts = Readonly<Record<number, number>>;

export interface ItemStack {
  readonly id: number;
  readonly base_id: number;
  readonly num: number;
}

/** A rolled attribute of a piece of equipment or a rune. */
export interface Affix {
  readonly id: number;
  readonly val: number;
  readonly quality: number;
}

export interface Equip {
  readonly id: number;
  readonly base_id: number;
  readonly lv: number;
  readonly quality: number;
  /** The stage that was current when the piece was made. */
  readonly stage: number;
  readonly attrs: readonly AttributePair[];
  readonly affixes: readonly Affix[];
}

export interface Rune {
  readonly id: number;
  readonly base_id: number;
  readonly lv: number;
  readonly quality: number;
  readonly attrs: readonly AttributePair[];
  /** `id` is a row of `base_rune_rare_entry`. */
  readonly rare: readonly Affix[];
  /** `id` is an attribute, `val` the level of its effect. */
  readonly special: readonly Affix[];
  readonly materials: readonly { readonly base_id: number; readonly lv: number; readonly quality: number }[];
}

/** 1: its activation or reward waits; 2: done. */
export interface Found {
  readonly base_id: number;
  readonly status: 1 | 2;
}

export interface Mail {
  readonly id: number;
  readonly title: string;
  readonly content: string;
  readonly reward: readonly Prize[];
  /** 1 unread, 2 read, 3 rewards claimed. */
  readonly status: number;
  /** Seconds since 1970. */
  readonly created: number;
  readonly ends: number;
}

/** The battle that the client was last let into. It takes kill reports until the next one is entered. */
export interface Battle {
  readonly kind: "stage" | "dungeon";
  /** The number of the stage, or the row of the dungeon. */
  readonly id: number;
  readonly status: "running" | "won" | "lost";
  /** The waves that are still to be reported. */
  readonly waves: readonly number[];
  /** The monsters that are still to be reported, one entry for each. */
  readonly monsters: readonly number[];
  /** The kills that the win of a stage paid ahead of their reports, with what those are to be answered. */
  readonly prepaid?: readonly { readonly monster: number; readonly rewards: readonly t_reward[] }[];
}

export interface SeasonPass {
  /** `period` of `base_battle_pass`. */
  readonly season: number;
  readonly lv: number;
  /** Within the level. */
  readonly exp: number;
  /** The rows that are claimed on each track. */
  readonly basic: readonly number[];
  readonly luxury: readonly number[];
}

/** A monster that a lost run left alive in a row of `base_dungeon`. */
export interface Survivor {
  readonly dungeon: number;
  readonly wave: number;
  readonly base_id: number;
  readonly hp: number;
  readonly attrs: readonly AttributePair[];
}

/** The hero's strength at one moment. */
export interface HeroSnapshot {
  readonly lv: number;
  readonly attrs: readonly AttributePair[];
  readonly skills: readonly number[];
}

export interface ArenaRobot {
  readonly id: number;
  readonly name: string;
  readonly hero: number;
  /** Its attack and life in ten-thousandths of those of the arena's `model`. */
  readonly ratio: number;
  readonly appearances: readonly number[];
}

export interface Arena {
  readonly area: number;
  /** From 1; 0 stands for the last. */
  readonly place: number;
  /** The next settlement in milliseconds since 1970; 0 before the arena has opened. */
  readonly settlesAt: number;
  readonly model: HeroSnapshot;
  /** The ranking without the player, best first; empty until it is needed. */
  readonly robots: readonly ArenaRobot[];
  readonly peakRobots: readonly ArenaRobot[];
}

/** A row of the leaderboards. */
export interface Contender {
  readonly id: number;
  readonly name: string;
  readonly lv: number;
  readonly power: number;
  /** The highest stage passed, and the entries of all stages. */
  readonly stage: number;
  readonly entries: number;
}

/** The player's place on a board at the last change of day, and the state of its reward. */
export interface Leaderboard {
  readonly type: number;
  readonly place: number;
  readonly status: number;
}

/** A reward id and the amount; for equipment and runes also the quality and level. */
export type Prize = readonly [id: number, amount: number, quality?: number, lv?: number];

/**
 * Everything that the server knows of a player.
 *
 * The rules replace fields and never change what a field holds. So a transaction works on a shallow copy that can be
 * thrown away, and what a client was last sent is simply the value from before.
 */
export interface Player {
  // The role
  readonly id: number;
  readonly account: string;
  readonly name: string;
  readonly hero: number;
  /** Milliseconds since 1970. */
  readonly created: number;
  /** The digests of the tokens that resume the session. */
  tokens: readonly string[];
  /** The next id of a stack, piece, rune or mail. */
  nextId: number;

  // Growth
  lv: number;
  sacrifice_lv: number;
  /** What all steps of each kind have granted, by attribute. */
  lvAttrs: Amounts;
  sacrificeAttrs: Amounts;

  // Owned
  resources: Amounts;
  items: readonly ItemStack[];
  equips: readonly Equip[];
  gems: Amounts;
  relics: readonly Found[];
  runes: readonly Rune[];
  appearances: readonly Found[];
  suits: readonly number[];
  /** Levels by type. */
  wings: Amounts;
  privileges: readonly number[];

  // Chosen
  /** The piece worn in each position. */
  worn: Amounts;
  /** The gem in each socket, by row of `base_gem_inlay_pos`. */
  inlaid: Amounts;
  /** The sockets opened by advert. */
  adSockets: readonly number[];
  /** The rune in each slot, and the slots' levels above 1. */
  slotRunes: Amounts;
  slotLevels: Amounts;
  /** Levels by talent. */
  talents: Amounts;
  skills: readonly number[];
  wornAppearances: readonly number[];

  // Progress
  /** The stage to fight next. */
  stage: number;
  /** Entries of that stage, and of all stages. */
  entries: number;
  allEntries: number;
  /** The highest stage whose reward is claimed. */
  claimedStage: number;
  /** The kinds of monsters that were beaten. */
  beaten: readonly number[];
  chaseKills: number;
  battle: Battle | null;
  /** When the client is to hear of a won stage, in milliseconds since 1970; 0 when it has. */
  stageNoticeAt: number;
  /** The row to play next of each dungeon type; for layers the highest that is open. */
  dungeons: Amounts;
  survivors: readonly Survivor[];
  features: readonly number[];
  /** The tutorial groups that have come after a battle. */
  guideGroups: readonly number[];

  // Activities: ad box
  /** The box that waits (a row, 0 for none) until a moment, or until when the next one is on its way. In seconds. */
  adBox: { readonly row: number; readonly until: number };

  // Activities: gem shop
  gemPool: { readonly lv: number; readonly exp: number };
  /** The free draws used today, and when the next one is due, in seconds; 0 for now. */
  freeGemDraws: { readonly used: number; readonly nextAt: number };

  // Activities: sign-in, season pass, roulette
  /** The week of the role's life, from 0, and its rows of `base_seven_day_sign` that are claimed. */
  signIn: { readonly week: number; readonly claimed: readonly number[]; readonly adClaimed: readonly number[] };
  pass: SeasonPass;
  /** What the tasks count, by `Deed`, and the calendar week that the weekly count belongs to. */
  deedsToday: Amounts;
  deedsThisWeek: Amounts;
  taskWeek: number;
  claimedTasks: readonly number[];
  drawsSinceGrandPrize: number;

  // Daily
  /** The last day whose change has been played, in days since 1970. */
  day: number;
  /** Adverts left today, by counter, and all that were ever watched. */
  adverts: Amounts;
  advertTotal: number;
  /** The gifts of `base_welfare` that are claimed. */
  gifts: readonly number[];
  /** Attempts used today, and those that adverts added. */
  dungeonTries: Amounts;
  dungeonExtras: Amounts;
  arenaTries: number;
  arenaExtras: number;

  // Social
  arena: Arena;
  /** The duel whose result is still to be reported. */
  duel: { readonly area: number; readonly opponent: number } | null;
  /** How the last duel was settled, for a client that has lost the reply and reports again. */
  duelReply: s2c_arena_challenge_result | null;
  leaderboards: readonly Leaderboard[];
  /** The robots on both leaderboards. */
  rivals: readonly Contender[];
  usedCodes: readonly string[];
  mails: readonly Mail[];
}

/** Stacks of items and gems travel in 32 bits. */
export const MAX_STACK = 2 ** 31 - 1;

/** A copy with so much more of an id, up to a limit; what falls to 0 is gone. */
export function changed(amounts: Amounts, id: number, by: number, limit = MAX_STACK): Amounts {
  const { [id]: before = 0, ...rest } = amounts;
  const after = Math.min(before + by, limit);
  return after === 0 ? rest : { ...rest, [id]: after };
}
