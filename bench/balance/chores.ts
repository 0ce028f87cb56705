/*
 * Chooses the next request of a simulated player between battles. A `Lobby` joins the player's
 * state with the red points, a chore reads it and gives an action or something falsy, and
 * `nextAction` returns the first action in list order. The chores only choose, so a caller has to
 * carry out the action and ask again with a new `Lobby`. The order of the list matters: claims
 * come first, and a better piece is worn before spares are decomposed.
 */
import { numberToLong } from "#protocol";
import {
  FuncOpenId,
  LoadoutAction,
  MAX_ACTIVE_SKILLS,
  MAX_PASSIVE_SKILLS,
  RedPointId,
  ResourceId,
  TalentType,
  WearAction,
} from "#server/ids";
import type { RequestName, RequestOf } from "#server/messages";
import { amountOf } from "#server/rules/economy/wallet";
import { equipPower } from "#server/rules/hero/equipment";
import { canRaise } from "#server/rules/hero/talents";
import { redPointsOf } from "#server/rules/index";
import type { Equip, Player, Rune } from "#server/state";
import { mustRow, rowsOf } from "#server/tables";

/** A request that the player wants to send. */
export interface Action {
  readonly name: RequestName;
  readonly record: object;
}

/**
 * The type parameter ties the record to the request's name here, at the call; the resulting
 * `Action` keeps only `object`.
 */
export const action = <Name extends RequestName>(name: Name, record: RequestOf<Name>): Action => ({ name, record });

/** What a player sees in the lobby. */
export class Lobby {
  /**
   * Taken once in the constructor, while `has` reads the player at each call. A `Lobby` kept after
   * the player has changed would still answer `lit` with the old points.
   */
  private readonly redPoints;

  constructor(
    readonly player: Player,
    readonly now: number,
  ) {
    this.redPoints = redPointsOf(player, now);
  }

  /** The arguments of the first lit point of this kind; with `arg` only of one that has it. */
  lit(id: RedPointId, arg?: number): number[] | undefined {
    // Without `arg` the point's first argument is compared with itself, so the kind alone decides.
    // `slice(1)` drops the kind: a point [kind, 3] gives [3].
    return this.redPoints.find(([kind, first]) => kind === id && (arg ?? first) === first)?.slice(1);
  }

  has(feature: FuncOpenId): boolean {
    return this.player.features.includes(feature);
  }
}

/** Gives its next action, or something falsy when it is done. */
export type Chore = (lobby: Lobby) => Action | undefined | false;

const PLAIN_GAIN = 1;
const DRAW = { freeThree: 1, paidTen: 4 };
/** Skill groups, the most useful first. */
const FAVOURITE_SKILLS = [1008, 1006, 1002, 1011, 1005, 1012, 1003, 1010, 1007, 1004, 1013, 1009];

/**
 * A lit point without arguments gives an empty array, which is truthy, so `next` still runs; only
 * an unlit point stops here.
 */
export const whenLit =
  (id: RedPointId, next: (lobby: Lobby, args: number[]) => Action | undefined | false): Chore =>
  (lobby) => {
    const args = lobby.lit(id);
    return args && next(lobby, args);
  };

const claimTask = ({ player }: Lobby) => {
  // Takes the first finished and unclaimed task in table order, daily or weekly, whichever of the
  // two points was lit. A deed that has no count yet is undefined, and that compares as false.
  const done = rowsOf("base_battle_pass_task").find(
    ({ id, task_type, type, args }) =>
      !player.claimedTasks.includes(id) &&
      (task_type === 1 ? player.deedsToday : player.deedsThisWeek)[type] >= args[1],
  );
  // Relies on the lit point to mean that such a task exists; without one, reading `id` throws.
  return action("battle_pass_task_reward", { base_id: done!.id });
};

function claimPassLevel({ player: { pass } }: Lobby): Action {
  // Levels of other seasons are left out. Basic rewards go first, one a call, and the luxury ones
  // are looked at only when no reached basic reward is left.
  const reached = rowsOf("base_battle_pass").filter(({ period, lv }) => period === pass.season && lv <= pass.lv);
  const basic = reached.find(({ id }) => !pass.basic.includes(id));
  if (basic) return action("battle_pass_base_reward", { base_id: basic.id });
  return action("battle_pass_more_reward", { base_id: reached.find(({ id }) => !pass.luxury.includes(id))!.id });
}

/**
 * Sign-in ids follow from the number of days claimed: after two days the next is 1 + 2 = 3 in week
 * 0, and 8 + 2 = 10 in a later week. The mail chore also checks for a reward, so that a point lit
 * for other mail does not hold up the chores after it.
 */
const CLAIMS: Chore[] = [
  whenLit(RedPointId.StageReward, () => action("main_stage_reward", {})),
  whenLit(
    RedPointId.Mail,
    ({ player }) =>
      player.mails.some(({ reward, status }) => reward.length > 0 && status < 3) &&
      action("player_mail_reward", { id: numberToLong(0) }),
  ),
  whenLit(RedPointId.SevenDaySign, ({ player: { signIn } }) =>
    action("seven_day_sign", { base_id: (signIn.week > 0 ? 8 : 1) + signIn.claimed.length }),
  ),
  whenLit(RedPointId.Welfare, (_, [base_id]) => action("welfare_reward", { base_id })),
  whenLit(RedPointId.Appearance, () => action("equip_appearance_reward", {})),
  whenLit(RedPointId.RankReward, (_, [type]) => action("mine_rank_reward", { type })),
  whenLit(RedPointId.BattlePassDailyTask, claimTask),
  whenLit(RedPointId.BattlePassWeeklyTask, claimTask),
  whenLit(RedPointId.BattlePassReward, claimPassLevel),
  whenLit(RedPointId.LuckyRoulette, () => action("lucky_roulette_draw", { times: 1 })),
  whenLit(RedPointId.Relics, ({ player }) =>
    action("activate_relics", { base_id: player.relics.find(({ status }) => status === 1)!.base_id }),
  ),
];

function wearBestPiece({ player: { equips, worn } }: Lobby): Action | undefined {
  // The power of what is worn at the position of the given piece. An empty position counts as 0,
  // so that a piece of any positive power beats it.
  const wornPower = ({ base_id }: Equip) => {
    const piece = equips.find(({ id }) => id === worn[mustRow("base_equip", base_id).position]);
    return piece ? equipPower(piece) : 0;
  };
  // The strict comparison leaves out worn pieces and equals, which would otherwise be swapped
  // without end. The strongest piece wins, not the largest gain: 50 over 45 goes before 30 over 0.
  const [best] = equips.filter((one) => equipPower(one) > wornPower(one)).sort((a, b) => equipPower(b) - equipPower(a));
  return best && action("wear_or_take_off_equip", { id: numberToLong(best.id), action_type: WearAction.Wear });
}

/**
 * `equips` includes the worn pieces, so eight pieces with six positions filled mean two spares.
 */
const decomposeSpares: Chore = ({ player: { equips, worn } }) =>
  equips.length > Object.keys(worn).length && action("one_click_decompose_equip", {});

/** The cheapest first; of those that can be raised again and again, the lowest. */
function learnTalent({ player }: Lobby): Action {
  // Costs decide first, and levels only between equal costs; a talent not yet learnt counts as
  // level 0. The list must not be empty, which the lit point has to guarantee.
  const [next] = rowsOf("base_talent")
    .filter((row) => row.type === TalentType.Points && canRaise(player, row))
    .sort((a, b) => a.cost - b.cost || (player.talents[a.id] ?? 0) - (player.talents[b.id] ?? 0));
  return action("talent_add_point", { base_id: next.id });
}

function carryFavourites({ player }: Lobby): Action | undefined {
  const learnt = rowsOf("base_talent")
    .filter(({ id, skill_id }) => skill_id && player.talents[id])
    .map(({ skill_id }) => mustRow("base_skill", skill_id));
  // For each group the last learnt row in table order is taken, and a group without one vanishes
  // through the empty array. The result keeps the order of the favourites, so the limits below cut
  // off the least useful.
  const best = FAVOURITE_SKILLS.flatMap((group) => learnt.findLast(({ skill_id }) => skill_id === group) ?? []);
  const wanted = [
    ...best.filter((skill) => skill.is_active_skill).slice(0, MAX_ACTIVE_SKILLS),
    ...best.filter((skill) => !skill.is_active_skill).slice(0, MAX_PASSIVE_SKILLS),
  ].map(({ id }) => id);
  // One change a call, unloading before loading so that a full loadout has room. With A and B
  // wanted and A and C carried, the first call unloads C, the second loads B and the third gives
  // undefined.
  const unwanted = player.skills.find((id) => !wanted.includes(id));
  if (unwanted) return action("equip_talent_skill", { skill_id: unwanted, type: LoadoutAction.Unload });
  const missing = wanted.find((id) => !player.skills.includes(id));
  return missing ? action("equip_talent_skill", { skill_id: missing, type: LoadoutAction.Load }) : undefined;
}

/**
 * Stays truthy as long as the diamonds cover the price, so repeated calls go on buying before any
 * later chore gets its turn.
 */
const buyGems: Chore = (lobby) =>
  lobby.has(FuncOpenId.Shop) &&
  amountOf(lobby.player, ResourceId.Diamond) >= mustRow("base_gem_shop", DRAW.paidTen).cost &&
  action("gem_shop_draw", { base_id: DRAW.paidTen });

function inlayBetterGems({ player: { gems, inlaid } }: Lobby): Action | undefined {
  const levelOf = (gem: number) => mustRow("base_gem", gem).lv;
  // The 0 covers a player without gems, for whom `Math.max` would give -Infinity.
  const best = Math.max(0, ...Object.keys(gems).map(Number).map(levelOf));
  // Empty sockets are skipped here; only a filled one below the best level counts.
  const weaker = rowsOf("base_gem_inlay_pos").find(({ id }) => inlaid[id] && levelOf(inlaid[id]) < best);
  return weaker && action("one_click_inlay_gem", { pos_type: weaker.pos_type });
}

const GEMS: Chore[] = [
  whenLit(RedPointId.ShopDraw3, () => action("gem_shop_draw", { base_id: DRAW.freeThree })),
  buyGems,
  whenLit(RedPointId.GemMergeAll, () => action("one_click_compose_gem", {})),
  whenLit(RedPointId.GemPart, (_, [pos_type]) => action("one_click_inlay_gem", { pos_type })),
  inlayBetterGems,
];

const runeRow = ({ base_id }: Rune) => mustRow("base_rune", base_id);
/**
 * Level 3 of form 2 is worth 6, as much as level 6 of form 1.
 */
const runeWorth = (rune: Rune): number => rune.lv * runeRow(rune).rune_form;

/** The best first. */
const spareRunes = ({ runes, slotRunes }: Player): Rune[] =>
  runes.filter(({ id }) => !Object.values(slotRunes).includes(id)).sort((a, b) => runeWorth(b) - runeWorth(a));

function forgeRune({ player }: Lobby): Action | undefined {
  // Only spare runes are used, so forging never takes one out of a slot. They come best first, and
  // so does the pair that is found.
  const fragments = spareRunes(player).filter((rune) => runeRow(rune).rune_form === 1);
  for (const first of fragments) {
    const second = fragments.find((other) => other !== first && runeRow(other).type === runeRow(first).type);
    if (second)
      return action("rune_compose", { rune_id_1: numberToLong(first.id), rune_id_2: numberToLong(second.id) });
  }
}

function wearBestRune(lobby: Lobby): Action | undefined {
  const { runes, slotRunes } = lobby.player;
  const [best] = spareRunes(lobby.player);
  if (!best) return;
  const isWeaker = ([, id]: [string, number]) => runeWorth(runes.find((rune) => rune.id === id)!) < runeWorth(best);
  // A lit slot goes before one with a weaker rune. Both sources have the slot first, as a number
  // in the point's arguments or as a string key in the entry, hence the `Number` below.
  const [slot] = lobby.lit(RedPointId.RuneWearSlot) ?? Object.entries(slotRunes).find(isWeaker) ?? [];
  if (!slot) return;
  const rune_id = numberToLong(best.id);
  return action("rune_wear_or_take_off", { slot_id: Number(slot), rune_id, action_type: WearAction.Wear });
}

const KEPT_RUNES = 2;

const RUNES: Chore[] = [
  forgeRune,
  wearBestRune,
  ({ player }) => {
    // The best spares stay: of five, the last three go. In this list that happens only when there
    // is nothing to forge or wear.
    const rune_ids = spareRunes(player)
      .slice(KEPT_RUNES)
      .map(({ id }) => numberToLong(id));
    return rune_ids.length > 0 && action("rune_decompose", { rune_ids });
  },
  whenLit(RedPointId.RuneStrengthenSlot, (_, [slot_id]) => action("rune_slot_strengthen", { slot_id })),
];

/** All that a sensible player does for free between two battles, in this order. */
export const CHORES: readonly Chore[] = [
  ...CLAIMS,
  whenLit(RedPointId.LevelUp, () => action("player_lv_up", { type: PLAIN_GAIN })),
  whenLit(RedPointId.Bag, wearBestPiece),
  decomposeSpares,
  whenLit(RedPointId.Sacrifice, () => action("player_sacrifice_up", { type: PLAIN_GAIN })),
  whenLit(RedPointId.Talent, learnTalent),
  carryFavourites,
  ...GEMS,
  ...RUNES,
  whenLit(RedPointId.WingType, (_, [type]) => action("wing_lv_up", { type })),
];

/**
 * Each call starts again from the top, so an earlier chore that has become possible goes first. A
 * chore must turn falsy once its work is done, or those after it are never reached.
 */
export function nextAction(chores: readonly Chore[], lobby: Lobby): Action | undefined {
  for (const chore of chores) {
    const next = chore(lobby);
    if (next) return next;
  }
}
