/*
 * Lists what a player can gain by watching adverts, as chores that each look at a lobby and give
 * one request or something falsy. Each entry checks its own conditions, by the player's state, a
 * lit red point or an advert counter. The list order is the priority for a caller that takes the
 * first truthy result, as `nextAction` does.
 */
import { FuncOpenId, RedPointId, SysAdTimesId, TalentType, WelfareId } from "#server/ids";
import { advertsLeft } from "#server/rules/economy/adverts";
import { canRaise } from "#server/rules/hero/talents";
import { rowsOf } from "#server/tables";
import { action, type Chore, whenLit } from "./chores";

const LARGER_GAIN = 2;
const ADVERT_TEN_DRAW = 3;
const ADVERT_SOCKET = 2;

/**
 * The counter is checked first, so a used-up one gives false and the wrapped chore is not even
 * called.
 */
const whileLeft =
  (counter: SysAdTimesId, chore: Chore): Chore =>
  (lobby) =>
    advertsLeft(lobby.player, counter) > 0 && chore(lobby);

/** What a player who likes adverts watches one for, the most rewarding first. */
export const ADVERTS: readonly Chore[] = [
  (lobby) =>
    lobby.has(FuncOpenId.FirstAd) &&
    !lobby.player.gifts.includes(WelfareId.FirstAdReward) &&
    action("welfare_reward", { base_id: WelfareId.FirstAdReward }),
  ({ player }) => {
    const talent = rowsOf("base_talent").find((row) => row.type === TalentType.Advert && canRaise(player, row));
    return talent && action("ad_talent_add_point", { base_id: talent.id });
  },
  ({ player: { signIn } }) => {
    // Only days already claimed without an advert qualify: with 1, 2 and 3 claimed and 1 in
    // `adClaimed`, this gives 2.
    const day = signIn.claimed.find((id) => !signIn.adClaimed.includes(id));
    return day !== undefined && action("seven_day_ad_sign", { base_id: day });
  },
  (lobby) => {
    const { adSockets, stage } = lobby.player;
    // The comparison is strict: a `stage_limit` of 10 opens the socket from stage 11.
    const socket = rowsOf("base_gem_inlay_pos").find(
      ({ id, unlock_type, stage_limit }) =>
        unlock_type === ADVERT_SOCKET && stage > stage_limit && !adSockets.includes(id),
    );
    if (!socket || !lobby.has(FuncOpenId.Gem)) return;
    return action("ad_unlock_gem_inlay_pos", { pos_type: socket.pos_type, index: socket.index });
  },
  ({ player: { adBox }, now }) => adBox.row > 0 && now / 1000 < adBox.until && action("ad_box_reward", {}),
  whileLeft(
    SysAdTimesId.AdResourceTalentPoint,
    (lobby) =>
      lobby.has(FuncOpenId.Talent) && action("ad_resource_reward", { base_id: SysAdTimesId.AdResourceTalentPoint }),
  ),
  whenLit(RedPointId.ShopDraw10, () => action("gem_shop_draw", { base_id: ADVERT_TEN_DRAW })),
  whileLeft(
    SysAdTimesId.PlayerLvUpMoreAttr,
    whenLit(RedPointId.LevelUp, () => action("player_lv_up", { type: LARGER_GAIN })),
  ),
];
