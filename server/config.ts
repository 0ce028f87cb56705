import type { Span } from "#data/rows";
import { ItemId, ResourceId } from "./ids";
import type { Amounts, Prize } from "./state";

// The numbers that no table holds.

/** Signs the requests of the client interface as long as the start script hands over no text of its own. */
export const SAMPLE_SALT = "ember-local-1";

export const LOOPBACK = "127.0.0.1";
export const DEFAULT_PORT = 9001;

export const FIRST_ID = 100_001;
export const FIRST_ROBOT_ID = 900_001;

/** How long a kicked client has to read the reason before its socket closes. */
export const KICK_DELAY_MS = 1000;

/** Everything that grows with the stages does so by this factor from one to the next. */
export const STAGE_GROWTH = 1.025;

export const WELCOME_GIFT: readonly Prize[] = [
  [ResourceId.Diamond, 500],
  [ItemId.AdSkipTicket, 1],
];

/**
 * The client opens its result screen three seconds after a win and names the stage by its own counter, so it hears of
 * the next stage only after that. A chase monster postpones the result, and the player may leave it without a word.
 */
export const STAGE_NOTICE_DELAY_MS = 3500;
export const STAGE_NOTICE_LATEST_MS = 15_000;

/** From the end of a battle until the tutorial is checked: by then the last kills are paid. */
export const GUIDE_CHECK_DELAY_MS = 1000;

/** The rune fragments that a monster of the abyss drops, by its `type`: a boss, an elite. */
export const ABYSS_FRAGMENTS: Amounts = { 1: 3, 2: 1 };

export const ARENA_ATTEMPTS = 5;
/** The strength of the first and of the last robot of a ranking, in ten-thousandths of the player's. */
export const ARENA_RATIOS: Readonly<Span> = [15_000, 6000];
export const ARENA_PEAK_RATIOS: Readonly<Span> = [40_000, 20_000];
export const ARENA_WINGED_CHANCE = 3000;
/** The arena is settled every day at this local hour; on Wednesday and Saturday players also change areas. */
export const ARENA_SETTLEMENT_HOUR = 22;
export const ARENA_STAGE_WEEKDAYS: readonly number[] = [3, 6];

export const LEADERBOARD_ROBOTS = 49;

export const REDEEM_CODES: ReadonlyMap<string, readonly Prize[]> = new Map<string, Prize[]>([
  [
    "EMBER",
    [
      [ResourceId.Diamond, 888],
      [ItemId.AdSkipTicket, 3],
    ],
  ],
  [
    "VIP666",
    [
      [ResourceId.Diamond, 666],
      [ItemId.RouletteTicket, 2],
    ],
  ],
  ["WINGS", [[ItemId.WingFeather, 100]]],
]);

export const MAIL_DAYS = 30;

/** How long an ad box waits, and how long after it the next one comes. */
export const AD_BOX_SECONDS = 300;
export const AD_BOX_PAUSE_SECONDS = 120;
/** A box still opens so long after its announced end, so that an advert begun in time pays. Shorter than the pause. */
export const AD_BOX_GRACE_SECONDS = 90;
/** The box improves every so many stages. */
export const AD_BOX_STAGES = 25;

export const FIRST_SEASON_DAYS = 30;

/** The slots of the roulette, clockwise from the top. The first is the grand prize. */
export const WHEEL: readonly { readonly prize: Prize; readonly weight: number }[] = [
  { prize: [ResourceId.Diamond, 8888], weight: 50 },
  { prize: [ItemId.WingFeather, 20], weight: 2400 },
  { prize: [ResourceId.TalentPoint, 1], weight: 600 },
  { prize: [ResourceId.Diamond, 100], weight: 2600 },
  { prize: [ItemId.AngelStone, 1], weight: 1000 },
  { prize: [ItemId.AdSkipTicket, 1], weight: 750 },
  { prize: [ResourceId.Diamond, 300], weight: 1600 },
  { prize: [ItemId.DevilStone, 1], weight: 1000 },
];
/** The grand prize is certain at this draw since the last one. */
export const GRAND_PRIZE_DRAWS = 80;

export const NOTICE = {
  title: "公告",
  content: "欢迎来到余火之地！\n本地服已经开启，愿余火照亮你的路。",
};

export const SERVER_NAME = "本地服";
