import { FIRST_ID, WELCOME_GIFT } from "../numbers";
import type { Player } from "../state";
import { freshAdverts } from "./adverts";
import { dayOf } from "./calendar";
import { defaultLooks } from "./looks";
import { letterFrom, sendMail } from "./mail";

const WELCOME = 1;

type Role = Pick<Player, "id" | "account" | "name" | "hero" | "created">;

/** Where every hero begins. */
export function newPlayer(role: Role): Player {
  return {
    ...role,
    tokens: [],
    nextId: FIRST_ID,

    lv: 1,
    sacrifice_lv: 1,
    lvAttrs: {},
    sacrificeAttrs: {},

    resources: {},
    items: [],
    equips: [],
    gems: {},
    relics: [],
    runes: [],
    looks: defaultLooks(),
    suits: [],
    wings: {},
    privileges: [],

    worn: {},
    inlaid: {},
    adSockets: [],
    slotRunes: {},
    slotLevels: {},
    talents: {},
    skills: [],
    wornLooks: [],

    stage: 1,
    entries: 0,
    allEntries: 0,
    claimedStage: 0,
    beaten: [],
    chaseKills: 0,
    dungeons: {},
    features: [],

    adBox: { row: 0, until: 0 },

    day: dayOf(role.created),
    adverts: freshAdverts(),
    advertTotal: 0,
    gifts: [],
    dungeonTries: {},
    dungeonExtras: {},

    arena: { area: 1, place: 0 },
    mails: [],
  };
}

export function welcome(player: Player): void {
  sendMail(player, player.created, letterFrom(WELCOME, player.name, WELCOME_GIFT));
}
