/*
 * Builds one table of `UIKey` objects when the module loads and exports it with each key typed by
 * its screen's parameter. `ViewService` finds an open screen by comparing keys with `===`, so
 * callers share the objects from here; a second `UIKey` with the same path and bundle would count
 * as another screen. The cast at the end looks each name up in `ScreenParams`, so a view declares
 * its parameter in its own file and the table stays as it is.
 */
import { type ParamOf, UIKey } from "./UIKey";

/**
 * Takes the bundle first, while the `UIKey` constructor takes the path first. Both are strings, so
 * the compiler would not notice a swap: `key("ui", "Mail/MailList")` gives the path
 * "Mail/MailList" in the bundle "ui".
 */
const key = (bundle: string, path: string) => new UIKey(path, bundle);

/**
 * Has no type annotation, because `ViewKeys` needs the exact names from `keyof typeof keys`. A
 * property name must match its entry in `ScreenParams` letter for letter, or the screen is typed
 * as one that takes nothing. The path may differ from the name: `StageExtraMonsterView` loads
 * "Battle/StageExtraMonster". The bundle has to be loaded before the screen is opened, otherwise
 * opening rejects.
 */
const keys = {
  LoadingView: key("resources", "Loading/LoadingView"),

  LoginView: key("ui", "Login/LoginView"),
  SeletServerView: key("ui", "Login/SeletServerView"),
  CreateRoleView: key("ui", "Login/CreateRoleView"),

  FightUIView: key("ui", "MainView/prefab/FightUIView"),
  MainUI: key("ui", "MainView/prefab/MainUI"),

  BattleView: key("ui", "Battle/BattleView"),
  PlayCtrlView: key("ui", "Battle/PlayCtrlView"),
  BattleResultView: key("ui", "Battle/BattleResultView"),
  StageExtraMonsterView: key("ui", "Battle/StageExtraMonster"),

  RoleUIView: key("ui", "Role/prefab/RoleUI"),
  RelicsView: key("ui", "Role/prefab/RelicsView"),
  BagView: key("ui", "Role/prefab/BagView"),
  EquipDesView: key("ui", "Role/prefab/EquipDesView"),

  GMView: key("ui", "GM/GMView"),

  UpLvView: key("ui", "UpLv/prefab/UpLvView"),

  GemShopView: key("ui", "Shop/prefab/GemShopView"),
  GemShopDrawResultView: key("ui", "Shop/prefab/GemShopDrawResult"),

  GemUIView: key("ui", "Gem/prefab/GemUI"),
  GemCompositeView: key("ui", "Gem/prefab/GemComposite"),
  GemInlayListView: key("ui", "Gem/prefab/GemInlayList"),
  GemInlayView: key("ui", "Gem/prefab/GemInlay"),
  GemAttrActView: key("ui", "Gem/prefab/GemAttrActView"),
  GemDesView: key("ui", "Gem/prefab/GemDes"),

  DungeonListView: key("ui", "Dungeon/prefab/DungeonList"),
  DungeonDesView: key("ui", "Dungeon/prefab/DungeonDes"),
  Dungeon2ListView: key("ui", "Dungeon/prefab/Dungeon2List"),

  SkillDesView: key("ui", "Talent/prefab/SkillDesView"),
  TalentEquipView: key("ui", "Talent/prefab/TalentEquipView"),
  TalentView: key("ui", "Talent/prefab/TalentView"),

  TTSlideBarDes: key("ui", "ttSidebar/TTSlideBarDes"),

  SevenDaySignView: key("ui", "SevenDaySign/SevenDaySign"),

  BattlePassUI: key("ui", "BattlePass/BattlePassUI"),
  BattlePassReward: key("ui", "BattlePass/BattlePassReward"),
  BattlePassTask: key("ui", "BattlePass/BattlePassTask"),

  AdBoxView: key("ui", "AdBox/AdBox"),

  GuideView: key("ui", "Guide/GuideView"),

  AdGetRewardView: key("ui", "AdGetReward/AdGetReward"),
  FirstAdGetRewardView: key("ui", "AdGetReward/FirstAdGetReward"),

  SettingView: key("ui", "setting/Setting"),

  EnterBattleView: key("ui", "EnterBattle/EnterBattle"),

  RankUIView: key("ui", "Rank/RankUI"),

  AdJumpTipView: key("ui", "AdJumpTip/AdJumpTip"),

  ShareTipView: key("ui", "ShareTipView/ShareTipView"),
  RatingView: key("ui", "ShareTipView/RatingView"),

  CommonTipView: key("common", "prefab/CommonTip"),

  SkinView: key("ui", "Skin/SkinView"),
  SkinAttrView: key("ui", "Skin/SkinAttrView"),

  LuckyRouletteView: key("ui", "LuckyRoulette/LuckyRouletteView"),

  DayGiftView: key("ui", "DayGift/DayGift"),

  AnnouncementView: key("resources", "Announcement/Announcement"),

  MailListView: key("ui", "Mail/MailList"),
  MailDesView: key("ui", "Mail/MailDes"),

  WingView: key("ui", "Wing/WingView"),
  WingSkinView: key("ui", "Wing/WingSkinView"),

  ArenaView: key("ui", "Arena/ArenaView"),
  ArenaRankRewardView: key("ui", "Arena/ArenaRankReward"),
  ArenaBattleResultView: key("ui", "Arena/ArenaBattleResultView"),

  RuneUI: key("ui", "Rune/RuneUI"),
  RuneBag: key("ui", "Rune/RuneBag"),
  RuneBreak: key("ui", "Rune/RuneBreak"),
  RuneCompose: key("ui", "Rune/RuneCompose"),
  RuneDes: key("ui", "Rune/RuneDes"),
  RuneAttr: key("ui", "Rune/RuneAttr"),
  RuneEffect: key("ui", "Rune/RuneEffect"),
  RuneStrengthen: key("ui", "Rune/RuneStrengthen"),
};

/** The key of every screen, typed by the screen's parameter. A prefab's name is also that of the open screen's node. */
export const ViewKeys = keys as { readonly [Name in keyof typeof keys]: UIKey<ParamOf<Name>> };
