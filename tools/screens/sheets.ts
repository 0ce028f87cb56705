/*
 * Holds the walks that steer a tour through the game: one to log in, and one per sheet, picked by
 * its key. A walk awaits taps, pauses and pictures strictly in order, and the name given to a
 * picture becomes its file name. `show` leaves open what it reached, so the next step can go on
 * from there, while `popup` closes all popups after its picture. The walks share one running game,
 * so each has to return to where the next can begin.
 */
import { SysAdTimesId } from "#data/player/SysAdTimesId";
import { GuideGroup } from "#server/rules/guide";
import { ACCOUNT } from "./richPlayer";
import type { Tour } from "./Tour";

/**
 * Two and a half times the tour's usual patience of a minute, for waits that last until a fight
 * has got far enough.
 */
const BATTLE_MS = 150_000;
const NOTICE = { title: "更新公告", content: "尊敬的勇者大人：\n巅峰殿堂和深渊地牢已经开启，快来挑战吧！" };

/** The way into the game, which every tour begins with. */
export async function logIn(tour: Tour): Promise<void> {
  await tour.until("LoginView");
  await tour.rest();
  // This must be the account that `createRichPlayer` filled, or the walks would not find its
  // belongings.
  await tour.type("UI/UIViews/Layer_FULL/LoginView/nameEditBox", ACCOUNT);
  await tour.take("login");
  await tour.visit("AnnouncementView", { notice: NOTICE });
  await tour.show("servers", "btnLogin");
  // A number in a path is a position counted from 0 in reading order, so this is the first shown
  // entry.
  await tour.tap("SeletServerView/content/0");
  await tour.until("FightUIView");
  await tour.rest();
}

/** What is photographed for each sheet. Each begins and ends on the main screen. */
export const SHEETS: Readonly<Record<string, (tour: Tour) => Promise<void>>> = {
  async lobby(tour) {
    await tour.show("lobby", "MainUI/ToggleGroup/btnFight");
    await tour.popup("levelUp", "upLvBtn");
    await tour.popup("sacrifice", "sacrificeBtn");
    await tour.popup("settings", "btnSetting");
    await tour.show("mails", "btnMail");
    // The last part is found by its text, so it has to stay equal to the title of the mail in
    // `createRichPlayer`.
    await tour.popup("mail", "MailList/守望者的礼物");
    await tour.popup("leaderboard", "btnPersonalRank");
    await tour.visit("GMView");
  },

  async hero(tour) {
    await tour.show("bag", "btnHero", "toggleEquip");
    await tour.popup("equipment", "bagList/content/0");
    await tour.popup("attributes", "BagView/btnAttr");
    await tour.show("looks", "BagView/btnSkin");
    await tour.show("look", "skinList/content/4");
    await tour.show("suits", "SkinView/toggle6");
    await tour.popup("suitBonuses", "SkinView/btnAttr");
    await tour.show("relics", "toggleItem");
  },

  async runes(tour) {
    await tour.show("runes", "btnHero", "RoleUI/符文");
    await tour.popup("rune", "RuneBag/bagList/content/0");
    await tour.popup("bloodlines", "btnXueMai");
    await tour.popup("runeTotals", "btn_tishi");
    await tour.show("decompose", "RuneBag/btnBreak");
    await tour.show("forge", "btnChenal", "toggleCompose");
    await tour.show("strengthen", "toggleStrengthen");
  },

  async gems(tour) {
    await tour.show("shop", "btnShop");
    await tour.popup("draw", "10lianNode/payBtn");
    await tour.wait(2);
    await tour.show("merge", "btnGem", "GemUI/合成");
    await tour.popup("gem", "GemComposite/bagList/content/0");
    await tour.show("sockets", "GemUI/镶嵌");
    await tour.popup("inlay", "GemInlayList/content/0/equipInfo");
    await tour.popup("gemBonus", "GemInlayList/content/3/equipInfo", "oneKeyCompositeBtn");
  },

  async talents(tour) {
    await tour.show("talents", "btnTalent");
    await tour.show("loadout", "TalentView/activeSkill1");
    await tour.popup("passives", "TalentEquipView/toggle2");
    await tour.visit("SkillDesView", { skillId: 100601 });
    await tour.show("dungeons", "MainUI/ToggleGroup/btnFight", "btnFuBen");
    await tour.popup("treasury", "DungeonList/content/0");
    // The list is opened again first, because `popup` has closed all popups after the picture
    // before.
    await tour.popup("abyss", "btnFuBen", "DungeonList/content/1");
  },

  async activities(tour) {
    await tour.popup("signIn", "MainUI/ToggleGroup/btnFight", "btnSevenDaySign");
    await tour.show("seasonPass", "btnBattlePass");
    await tour.popup("tasks", "toggleDay");
    await tour.popup("roulette", "btnLuckyRoulette");
    await tour.visit("DayGiftView");
    await tour.visit("AdBoxView");
    await tour.visit("FirstAdGetRewardView");
    await tour.visit("TTSlideBarDes");
  },

  async dialogs(tour) {
    await tour.visit("AdGetRewardView", { SysAdTimesId: SysAdTimesId.AdResourceDiamond });
    await tour.visit("AdJumpTipView");
    await tour.visit("ShareTipView");
    await tour.visit("RatingView");
    await tour.visit("CommonTipView", { tip: "是否清除当前所有幻化？", showCancel: true });
    await tour.visit("StageExtraMonsterView");
    await tour.visit("BattleResultView", { win: false, currClass: 76 });
  },

  async arena(tour) {
    await tour.show("arena", "MainUI/ToggleGroup/btnFight", "btnArena");
    await tour.popup("arenaRewards", "btnRewardPre");
    await tour.show("wings", "btnWing");
    await tour.popup("wingLooks", "WingView/btnSkin");
    await tour.tap("ArenaView/Node3/btnFight");
    await tour.until("arenaNode");
    // Lets the duel get going, so that the picture shows it under way.
    await tour.wait(6);
    await tour.take("duel");
    await tour.until("BattleResultView", BATTLE_MS);
    await tour.rest();
    await tour.take("duelResult");
    await tour.tap("BattleResultView/btnSure", "ArenaView/btnMain");
  },

  async battle(tour) {
    await tour.tap("MainUI/ToggleGroup/btnFight", "btnStart");
    // The 1 is a position, not a text: this waits until the layer has at least two shown children.
    await tour.until("TxtLayer/1");
    await tour.take("wave");
    // `tap` would also rest for at least 1.1 seconds before returning. Tapping at once and waiting
    // half a second catches the skill while it is still to be seen.
    await tour.tapAtOnce("activeSkill1");
    await tour.wait(0.5);
    await tour.take("whirl");
    await tour.until("bossBarNode", BATTLE_MS);
    // Asked again because the texts seen at the first wave may have gone by the time the boss bar
    // shows.
    await tour.until("TxtLayer/1");
    await tour.wait(1);
    await tour.take("battle");
    await tour.tapAtOnce("activeSkill2");
    await tour.wait(0.5);
    await tour.take("lightning");
    await tour.until("BattleResultView", BATTLE_MS);
    await tour.rest();
    await tour.take("victory");
    await tour.tap("BattleResultView/btnSure");
  },

  async overlays(tour) {
    await tour.tap("MainUI/ToggleGroup/btnFight");
    tour.control.guide({ group: GuideGroup.FirstFight });
    await tour.until("GuideView/finger");
    await tour.rest();
    await tour.take("guide");
    await tour.close("GuideView");
    tour.control.drop({ refuse: 1 });
    await tour.until("ReConnect");
    // A short pause instead of `rest`, since the notice goes away by itself. The walk then waits
    // for that, so that it doesn't end in the middle of reconnecting.
    await tour.wait(0.3);
    await tour.take("reconnect");
    await tour.untilGone("ReConnect");
  },
};
