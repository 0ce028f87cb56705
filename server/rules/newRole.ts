/*
 * Builds the complete state of a new player and sends the welcome mail. The same values fill the
 * gaps of older saves, so each list is made by `listOf` with a template for its entries, and the
 * templates are set up once when the module loads. Creating the state and sending the mail are
 * separate steps: the first returns an object, the second changes an existing player.
 */
import { FIRST_ID, WELCOME_GIFT } from "../config";
import { listOf } from "../saves/defaults";
import type { Affix, ArenaRobot, Equip, Found, Mail, Player, Rune } from "../state";
import { newSeason } from "./activities/seasonPass";
import { calendarWeekOf, dayOf } from "./calendar";
import { freshAdverts } from "./economy/adverts";
import { defaultAppearances } from "./hero/appearances";
import { NEW_LEADERBOARDS } from "./social/leaderboards";
import { letterFrom, MailTemplate, sendMail } from "./social/mail";

type Role = Pick<Player, "id" | "account" | "name" | "hero" | "created">;

// What a list entry of an older save gets for a field that it lacks.
const AFFIX: Affix = { id: 0, val: 0, quality: 1 };
/**
 * Status 1 marks a reward that still waits.
 */
const FOUND: Found = { base_id: 0, status: 1 };
/**
 * Calls `listOf(AFFIX)` at load time, so `AFFIX` must be defined above it; the same holds for
 * `RUNE`.
 */
const EQUIP: Equip = { id: 0, base_id: 0, lv: 1, quality: 1, stage: 1, attrs: [], affixes: listOf(AFFIX) };
/**
 * Templates nest: an affix or a material inside a rune has defaults of its own.
 */
const RUNE: Rune = {
  id: 0,
  base_id: 0,
  lv: 1,
  quality: 1,
  attrs: [],
  rare: listOf(AFFIX),
  special: listOf(AFFIX),
  materials: listOf({ base_id: 0, lv: 1, quality: 1 }),
};
/**
 * Serves both robot lists of the arena.
 */
const ROBOT: ArenaRobot = { id: 0, name: "", hero: 0, ratio: 0, appearances: [] };
const MAIL: Mail = { id: 0, title: "", content: "", reward: [], status: 1, created: 0, ends: 0 };

/** A new player. These values are also the defaults for whatever an older save lacks, at any depth. */
export function newPlayer({ id, account, name, hero, created }: Role): Player {
  // A template given to `listOf` describes an entry and is not itself owned; the starting entries
  // are the second argument, as with the default appearances. The day and the task week come from
  // `created`, so passing time on the day of creation does not count as a new day. A field added
  // to `Player` needs its value here, or older saves have nothing to fall back on.
  return {
    id,
    account,
    name,
    hero,
    created,
    tokens: [],
    nextId: FIRST_ID,

    // Growth
    lv: 1,
    sacrifice_lv: 1,
    lvAttrs: {},
    sacrificeAttrs: {},

    // Owned
    resources: {},
    items: listOf({ id: 0, base_id: 0, num: 0 }),
    equips: listOf(EQUIP),
    gems: {},
    relics: listOf(FOUND),
    runes: listOf(RUNE),
    appearances: listOf(FOUND, defaultAppearances()),
    suits: [],
    wings: {},
    privileges: [],

    // Chosen
    worn: {},
    inlaid: {},
    adSockets: [],
    slotRunes: {},
    slotLevels: {},
    talents: {},
    skills: [],
    wornAppearances: [],

    // Progress
    stage: 1,
    entries: 0,
    allEntries: 0,
    claimedStage: 0,
    beaten: [],
    chaseKills: 0,
    battle: null,
    stageNoticeAt: 0,
    dungeons: {},
    survivors: listOf({ dungeon: 0, wave: 0, base_id: 0, hp: 0, attrs: [] }),
    features: [],
    guideGroups: [],

    // Activities: ad box
    adBox: { row: 0, until: 0 },

    // Activities: gem shop
    gemPool: { lv: 1, exp: 0 },
    freeGemDraws: { used: 0, nextAt: 0 },

    // Activities: sign-in, season pass, roulette
    signIn: { week: 0, claimed: [], adClaimed: [] },
    pass: newSeason(1),
    deedsToday: {},
    deedsThisWeek: {},
    taskWeek: calendarWeekOf(dayOf(created)),
    claimedTasks: [],
    drawsSinceGrandPrize: 0,

    // Daily
    day: dayOf(created),
    adverts: freshAdverts(),
    advertTotal: 0,
    gifts: [],
    dungeonTries: {},
    dungeonExtras: {},
    arenaTries: 0,
    arenaExtras: 0,

    // Social
    arena: {
      area: 1,
      place: 0,
      settlesAt: 0,
      model: { lv: 1, attrs: [], skills: [] },
      robots: listOf(ROBOT),
      peakRobots: listOf(ROBOT),
    },
    duel: null,
    duelReply: null,
    leaderboards: listOf(NEW_LEADERBOARDS[0], NEW_LEADERBOARDS),
    rivals: listOf({ id: 0, name: "", lv: 1, power: 0, stage: 0, entries: 0 }),
    usedCodes: [],
    mails: listOf(MAIL),
  };
}

/**
 * Not part of `newPlayer`, whose result also serves as defaults. The mail is dated to the creation
 * of the player, not to the moment of the call.
 */
export function welcome(player: Player): void {
  sendMail(player, player.created, letterFrom(MailTemplate.Welcome, player.name, WELCOME_GIFT));
}
