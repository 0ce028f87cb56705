/*
 * Turns server messages about the player into changes of the player's data, events, screens and
 * toasts. The base class looks a message id up in `routes` and calls the method found there;
 * methods behind `succeeded` run only for error codes of 0 or less, those behind `replied` after
 * failures as well. What PlayerPrefService keeps goes there, while rankings and mail pass on
 * unchanged as events. Receiving the player starts a round of requests, whose answers arrive later
 * as separate messages. Replies about a talent point or a welfare gift do not say which one they
 * mean, so the request remembered by PlayerPrefService is consumed for them.
 */
import { REPEAT_ADD_POINT_TALENT_IDS, TableReaderService, WelfareId } from "#data";
import { Context, closeScreen, EventTrigger, GameEvent, RedPointCheckService, ViewKeys } from "#framework";
import { NetUtil } from "#net";
import {
  c2s_proto_id as c2s,
  s2c_proto_id as s2c,
  type s2c_ad_resource_reward,
  type s2c_func_open_info,
  type s2c_func_open_update,
  type s2c_guide_trigger,
  type s2c_mine_rank_info,
  type s2c_mine_rank_reward,
  type s2c_mine_rank_status_update,
  type s2c_mine_rank_update,
  type s2c_player_attr_update,
  type s2c_player_fight_update,
  type s2c_player_info,
  type s2c_player_lv_up,
  type s2c_player_mail_info,
  type s2c_player_mail_reward,
  type s2c_player_mail_update,
  type s2c_player_sacrifice_up,
  type s2c_privilege_info,
  type s2c_privilege_update,
  type s2c_red_point_info,
  type s2c_red_point_update,
  type s2c_redeem_code,
  type s2c_resource_info,
  type s2c_sys_ad_times_info,
  type s2c_sys_ad_times_update,
  type s2c_talent_add_point,
  type s2c_talent_info,
  type s2c_talent_skill_info,
  type s2c_talent_update,
  type s2c_welfare_info,
  type s2c_welfare_reward,
  type s2c_welfare_update,
  type s2c_wing_info,
  type s2c_wing_update,
} from "#protocol";
import { endKickedSession } from "./endKickedSession";
import { ProtoHandlerBase, replied, succeeded } from "./ProtoHandlerBase";

/**
 * The `ret` with which a reply confirms a talent point or a welfare gift. An error code of 0 is
 * not enough: with `ret` 0 or missing, both methods return before showing a success.
 */
const DONE = 1;

/** What the screens show of the player, asked for each time the server has sent the player himself. */
const PLAYER_DATA = [
  c2s.c2s_item_info,
  c2s.c2s_equip_info,
  c2s.c2s_resource_info,
  c2s.c2s_gem_info,
  c2s.c2s_talent_info,
  c2s.c2s_talent_skill_info,
  c2s.c2s_func_open_info,
  c2s.c2s_relics_info,
  c2s.c2s_dungeon_info,
  c2s.c2s_sys_ad_times_info,
  c2s.c2s_main_stage_info,
  c2s.c2s_ad_box_info,
  c2s.c2s_welfare_info,
  c2s.c2s_privilege_info,
  c2s.c2s_equip_appearance_info,
  c2s.c2s_wing_info,
  c2s.c2s_rune_info,
] as const;

/** The player himself, his talents, gifts, mail and privileges; the kick by the server. */
export class PlayerProtoHandler extends ProtoHandlerBase {
  protected readonly tag = "PlayerProtoHandler";
  /**
   * Methods are handed over unbound, and the base class calls them with this handler as `this`.
   * The keys also become the ids given by `getProtoIds`; a second entry with the same id would
   * silently replace the first. Three messages use `replied`: the kick, whose error code is the
   * reason itself, and both talent point replies, which must clear the remembered request after a
   * failure too.
   */
  protected readonly routes = new Map([
    replied(s2c.s2c_kick_player, this.onkickPlayer),
    succeeded(s2c.s2c_player_info, this.onPlayerInfoResp, "获取角色数据失败, errorCode:"),
    succeeded(s2c.s2c_player_lv_up, this.onPlayerLvUpdate),
    succeeded(s2c.s2c_player_sacrifice_up, this.onPlayerSacrificeLvUpdate),
    succeeded(s2c.s2c_player_attr_update, this.onPlayerAttrUpdate),
    succeeded(s2c.s2c_player_fight_update, this.onPlayerFightUpdate),
    succeeded(s2c.s2c_guide_trigger, this.onGuideTrigger),
    succeeded(s2c.s2c_resource_info, this.onResourceInfo),
    succeeded(s2c.s2c_resource_update, this.onResourceUpdate),
    succeeded(s2c.s2c_ad_resource_reward, this.onAdResource),
    succeeded(s2c.s2c_redeem_code, this.onRedeemCode),
    succeeded(s2c.s2c_sys_ad_times_info, this.onSysAdTimesInfo),
    succeeded(s2c.s2c_sys_ad_times_update, this.onSysAdTimesUpdate),
    succeeded(s2c.s2c_talent_info, this.onTalentInfo),
    succeeded(s2c.s2c_talent_reset, this.onTalentReset),
    replied(s2c.s2c_talent_add_point, this.onTalentAddPoint),
    replied(s2c.s2c_ad_talent_add_point, this.onAdTalentAddPoint),
    succeeded(s2c.s2c_talent_update, this.onTalentUpdate),
    succeeded(s2c.s2c_talent_skill_info, this.onTalentSkillInfo),
    succeeded(s2c.s2c_equip_talent_skill, this.onEquipTalentSkill),
    succeeded(s2c.s2c_equip_talent_replace_skill, this.onEquipTalentReplaceSkill),
    succeeded(s2c.s2c_func_open_info, this.onFuncOpenInfo),
    succeeded(s2c.s2c_func_open_update, this.onFuncOpenUpdate),
    succeeded(s2c.s2c_red_point_info, this.onRedPointInfo),
    succeeded(s2c.s2c_red_point_update, this.onRedPointUpdate),
    succeeded(s2c.s2c_welfare_info, this.onWelfareInfo),
    succeeded(s2c.s2c_welfare_reward, this.onWelfareReward),
    succeeded(s2c.s2c_welfare_update, this.onWelfareUpdate),
    succeeded(s2c.s2c_mine_rank_info, this.onMineRankInfo),
    succeeded(s2c.s2c_mine_rank_update, this.onMineRankUpdate),
    succeeded(s2c.s2c_mine_rank_reward, this.onMineRankReward),
    succeeded(s2c.s2c_mine_rank_status_update, this.onMineRankStatusUpdate),
    succeeded(s2c.s2c_privilege_info, this.onPrivilegeInfo),
    succeeded(s2c.s2c_privilege_update, this.onPrivilegeUpdate),
    succeeded(s2c.s2c_player_mail_info, this.onPlayerMailInfo),
    succeeded(s2c.s2c_player_mail_update, this.onPlayerMailUpdate),
    succeeded(s2c.s2c_player_mail_read, this.onPlayerMailRead),
    succeeded(s2c.s2c_player_mail_reward, this.onPlayerMailReward),
    succeeded(s2c.s2c_player_mail_delete, this.onPlayerMailDelete),
    succeeded(s2c.s2c_wing_info, this.onWingInfo),
    succeeded(s2c.s2c_wing_update, this.onWingUpdate),
  ]);

  /**
   * The code is passed on as the reason for the kick, so a positive one is no failure of this
   * message.
   */
  onkickPlayer(_body: object, errorCode: number): void {
    endKickedSession(errorCode);
  }

  /**
   * The model is filled before the requests go out, because their answers update that model.
   * `PLAYER_DATA` has 17 ids, so one player message leads to 17 requests with empty bodies.
   */
  onPlayerInfoResp(body: s2c_player_info): void {
    this.player?.initPlayerModel(body);
    for (const id of PLAYER_DATA) NetUtil.send(id, {});
  }

  /**
   * The sound comes before the data and does not depend on it: it is heard even when the player's
   * model has not been filled yet.
   */
  onPlayerLvUpdate({ lv = 0 }: s2c_player_lv_up): void {
    this.playSfx("levelup");
    this.player?.updateLv(lv);
    closeScreen(ViewKeys.UpLvView);
  }

  onPlayerSacrificeLvUpdate({ sacrifice_lv = 0 }: s2c_player_sacrifice_up): void {
    this.player?.updateSacrificeLv(sacrifice_lv);
    closeScreen(ViewKeys.UpLvView);
  }

  onPlayerAttrUpdate({ attr_list = [] }: s2c_player_attr_update): void {
    this.player?.updateAttrList(attr_list);
  }

  onPlayerFightUpdate({ fight }: s2c_player_fight_update): void {
    this.player?.updateFight(fight);
  }

  /**
   * Group 0, which also stands in for a missing field, starts no guide.
   */
  onGuideTrigger({ group = 0 }: s2c_guide_trigger): void {
    if (group > 0) EventTrigger.dispatch(GameEvent.GuideTrigger, { group });
  }

  onResourceInfo({ list = [] }: s2c_resource_info): void {
    this.player?.updateResourceList(list);
  }

  /** Brings the whole list too. */
  onResourceUpdate({ list = [] }: s2c_resource_info): void {
    this.player?.updateResourceList(list);
  }

  onAdResource({ reward_list }: s2c_ad_resource_reward): void {
    this.openRewardsIfAny(reward_list);
  }

  /**
   * `ret` is not looked at: a reply with `ret` 0, a text and rewards still gives the toast first
   * and then the popup.
   */
  onRedeemCode({ info, reward_list }: s2c_redeem_code): void {
    if (info) this.toast(info);
    this.openRewardsIfAny(reward_list);
  }

  onSysAdTimesInfo(body: s2c_sys_ad_times_info): void {
    this.player?.updateSysAdTimesList(body);
  }

  onSysAdTimesUpdate(body: s2c_sys_ad_times_update): void {
    this.player?.updateSysAdTimes(body);
  }

  onTalentInfo(body: s2c_talent_info): void {
    this.player?.updateTalentList(body);
  }

  /**
   * The reset is answered with the same record as the talent request, so it takes the same path as
   * `onTalentInfo`.
   */
  onTalentReset(body: s2c_talent_info): void {
    this.player?.updateTalentList(body);
  }

  /**
   * The toast waits for a table read, so the description screen is closed before the toast
   * appears.
   */
  onTalentAddPoint({ ret }: s2c_talent_add_point, errorCode: number): void {
    // Consumed before the checks. Otherwise a refused request for talent 5 would stay remembered,
    // and a later reply could announce the wrong talent.
    const talentId = this.player?.consumeTalentAddPointRequest() ?? null;
    if (errorCode > 0 || ret !== DONE) return;
    void this.showTalentUnlockToast(talentId);
    closeScreen(ViewKeys.SkillDesView);
  }

  /**
   * Both ways of adding a point share one remembered request and one outcome.
   */
  onAdTalentAddPoint(body: s2c_talent_add_point, errorCode: number): void {
    this.onTalentAddPoint(body, errorCode);
  }

  onTalentUpdate(body: s2c_talent_update): void {
    this.player?.updateTalent(body);
  }

  onTalentSkillInfo(body: s2c_talent_skill_info): void {
    this.player?.updateTalentSkillList(body);
  }

  onEquipTalentSkill(body: s2c_talent_skill_info): void {
    this.player?.updateTalentSkillList(body);
  }

  onEquipTalentReplaceSkill(body: s2c_talent_skill_info): void {
    this.player?.updateTalentSkillList(body);
  }

  onFuncOpenInfo(body: s2c_func_open_info): void {
    this.player?.updateFuncOpenList(body);
  }

  onFuncOpenUpdate(body: s2c_func_open_update): void {
    this.player?.updateFuncOpen(body);
  }

  onRedPointInfo({ list = [] }: s2c_red_point_info): void {
    Context.getService(RedPointCheckService)?.initRedPointList(list);
  }

  onRedPointUpdate({ update_list = [] }: s2c_red_point_update): void {
    Context.getService(RedPointCheckService)?.updateRedPointList(update_list);
  }

  onWelfareInfo(body: s2c_welfare_info): void {
    this.player?.updateWelfareList(body);
  }

  /**
   * Shows the outcome of a claimed gift. With rewards the popup opens; without them only the
   * sidebar gift gets a toast, so another gift with an empty list shows nothing.
   */
  onWelfareReward({ ret, reward_list = [] }: s2c_welfare_reward): void {
    if (ret !== DONE) return;
    // Reading the request also clears it. If the sidebar gift was asked for once and two confirmed
    // replies without rewards arrive, the first closes the screen and shows the toast, the second
    // does nothing.
    const isSidebarGift = this.player?.consumeWelfareRewardRequest() === WelfareId.SidebarReward;
    if (isSidebarGift) closeScreen(ViewKeys.TTSlideBarDes);
    if (reward_list.length > 0) this.openRewards(reward_list);
    else if (isSidebarGift) this.toast("领取成功");
  }

  onWelfareUpdate(body: s2c_welfare_update): void {
    this.player?.updateWelfare(body);
  }

  /**
   * Not stored in the player's data: whoever listens to the event gets the body as it came, and
   * without a listener it is gone.
   */
  onMineRankInfo(body: s2c_mine_rank_info): void {
    EventTrigger.dispatch(GameEvent.MineRankInfoUpdate, body);
  }

  onMineRankUpdate(body: s2c_mine_rank_update): void {
    EventTrigger.dispatch(GameEvent.MineRankUpdate, body);
  }

  onMineRankReward({ reward_list }: s2c_mine_rank_reward): void {
    this.openRewardsIfAny(reward_list);
  }

  onMineRankStatusUpdate(body: s2c_mine_rank_status_update): void {
    EventTrigger.dispatch(GameEvent.MineRankStatusUpdate, body);
  }

  onPrivilegeInfo(body: s2c_privilege_info): void {
    this.player?.initPrivilegeList(body);
  }

  onPrivilegeUpdate(body: s2c_privilege_update): void {
    this.player?.updatePrivilegeList(body);
  }

  onPlayerMailInfo(body: s2c_player_mail_info): void {
    EventTrigger.dispatch(GameEvent.MailInfoUpdate, body);
  }

  onPlayerMailUpdate(body: s2c_player_mail_update): void {
    EventTrigger.dispatch(GameEvent.MailUpdate, body);
  }

  /** The mail screen has marked it as read already. */
  onPlayerMailRead(): void {}

  /**
   * The event goes out before the popup or toast, so listeners have already run when the player
   * sees the result. A missing and an empty reward list both end in the toast.
   */
  onPlayerMailReward(body: s2c_player_mail_reward): void {
    EventTrigger.dispatch(GameEvent.MailRewardResult, body);
    if (body.reward?.length) this.openRewards(body.reward);
    else this.toast("领取成功");
  }

  onPlayerMailDelete(): void {
    this.toast("删除成功");
  }

  onWingInfo({ list = [] }: s2c_wing_info): void {
    this.player?.updateWingList(list);
  }

  onWingUpdate({ update_list = [] }: s2c_wing_update): void {
    this.player?.updateWings(update_list);
  }

  /**
   * Stays silent when no request was remembered, when the talent is among those that take points
   * repeatedly, or when the table has no row or no name for it.
   */
  private async showTalentUnlockToast(talentId: number | null): Promise<void> {
    if (!talentId || REPEAT_ADD_POINT_TALENT_IDS.has(talentId)) return;
    const talent = await Context.getService(TableReaderService)?.readOne("base_talent", "id", talentId);
    if (talent?.name) this.toast(`${talent.name}天赋解锁成功`);
  }
}
