/*
 * Builds the rows of four hand-written tables: game constants, feature unlocks, guide steps and
 * server error texts. Each exported function returns a fresh list, and small helpers turn short
 * argument lists into full rows, leaving out columns that have no value. The guide also looks up a
 * skill in the skill table, so that its text quotes the name in use.
 */
import type { ConstRow, FuncOpenRow, GuideRow, ServerErrorCodeRow } from "#data/rows";
import { skills } from "./skills";

/**
 * Code asks for these rows by id, so the numbers must stay. The shape of `value` differs from row
 * to row: a number, a pair, an object or a nested list. Row 2 holds monsters with their rewards,
 * each reward being id, amount and quality: 210001, amount 1, quality 1.
 */
export const constants = (): ConstRow[] => [
  { id: 1, desc: "角色名称长度", value: 8 },
  {
    id: 2,
    desc: "首次击杀怪物奖励",
    value: [
      [
        100001,
        [
          [210001, 1, 1],
          [230001, 1, 1],
        ],
      ],
    ],
  },
  { id: 3, desc: "装备背包容量上限", value: 500 },
  {
    id: 4,
    desc: "个人排行榜初始配置",
    value: { enter_times: [-10, 50], fight: [8000, 16000], lv: [-3, 30], stage_id: [0, 10] },
  },
  { id: 5, desc: "副本挑战次数", value: { 1: 3, 2: 5 } },
  { id: 6, desc: "通关波次后主界面评价弹出", value: 8 },
  { id: 7, desc: "关卡上限", value: 100000 },
  { id: 8, desc: "角色升级上限", value: 100000 },
  { id: 9, desc: "角色献祭上限", value: 100000 },
  { id: 10, desc: "每级增加装备等级范围", value: [8, 8] },
  { id: 11, desc: "装备开始成长等级-废弃", value: 6400 },
  {
    id: 12,
    desc: "各部位每级额外增加属性",
    value: { 1: [1, 1], 2: [3, 2], 3: [3, 3], 4: [1, 1], 5: [3, 2], 6: [3, 2] },
  },
  { id: 13, desc: "关卡循环id", value: 601 },
];

const HIDDEN = 0;
const GREY = 1;
/**
 * These kinds serve for opening and closing alike, and each gives the argument its meaning: a
 * monster id, a stage or a day.
 */
const MONSTER_KILLED = 1;
const STAGE_PASSED = 2;
const DAY_COME = 3;

/**
 * An undefined tip spreads to nothing, so the row has no `tip` column at all. The single argument
 * is wrapped in a list, as the column expects.
 */
const feature = (
  id: number,
  name: string,
  status: number,
  tip: string | undefined,
  open_type: number,
  open_arg: number,
): FuncOpenRow => ({ id, name, status, ...(tip && { tip }), open_type, open_args: [open_arg] });

/**
 * The monster ids must exist in the monster table. Feature 17 alone also has closing columns: it
 * opens after stage 4, and they name stage 15.
 */
export const featureUnlocks = (): FuncOpenRow[] => [
  feature(1, "天赋", GREY, "功能未开启", MONSTER_KILLED, 100001),
  feature(2, "宝石", GREY, "打败第三关精英后开启", MONSTER_KILLED, 200003),
  feature(3, "商城", GREY, "打败第三关精英后开启", MONSTER_KILLED, 200003),
  feature(4, "圣物", GREY, "打败第六关精英后开启", MONSTER_KILLED, 200008),
  feature(5, "副本", GREY, "打败第六关精英后开启", MONSTER_KILLED, 200008),
  feature(6, "签到", HIDDEN, "功能未开启", MONSTER_KILLED, 200003),
  feature(7, "广告宝箱", HIDDEN, "功能未开启", MONSTER_KILLED, 200003),
  feature(8, "战令", HIDDEN, "功能未开启", MONSTER_KILLED, 200003),
  feature(9, "七日冲刺榜", GREY, "通过第10关后开启", MONSTER_KILLED, 100010),
  feature(10, "装备幻化", GREY, "功能未开启", MONSTER_KILLED, 100001),
  feature(11, "幸运转盘", HIDDEN, "通过第5关后开启", STAGE_PASSED, 5),
  feature(12, "每日奖励", HIDDEN, "通过第5关后开启", STAGE_PASSED, 10),
  feature(13, "邮件", HIDDEN, "通过第4关后开启", STAGE_PASSED, 4),
  feature(14, "翅膀", GREY, "通过第16关后开启", STAGE_PASSED, 15),
  feature(15, "巅峰殿堂", GREY, "通过第16关后开启", STAGE_PASSED, 15),
  feature(16, "符文", GREY, "创角后第二天开启", DAY_COME, 2),
  { ...feature(17, "首充礼包", HIDDEN, undefined, STAGE_PASSED, 4), close_type: STAGE_PASSED, close_args: [15] },
  feature(18, "深渊地牢", GREY, "创角后第二天开启", DAY_COME, 2),
];

const MAIN = "Layer_FULL/MainUI";
const TAB = `${MAIN}/contentRoot`;
const POPUP = "Layer_POPUP";
const BAR = "BottomNode/ToggleGroup";
const WEAK_STEP = 50003;
const BELOW = 2;

/**
 * The id carries the place in the sequence: 20004 gives group 2 and step 4, so a group has room
 * for 99 steps. Only `WEAK_STEP` gets type 2. Absent content and a false `below` leave their
 * columns out.
 */
const step = (id: number, view_path: string, btn_path: string, content?: string, below = false): GuideRow => ({
  id,
  group: Math.floor(id / 10000),
  step: id % 100,
  type: id === WEAK_STEP ? 2 : 1,
  view_path,
  btn_path,
  ...(content && { content }),
  ...(below && { content_offset: BELOW }),
});

/**
 * Points at the piece at index 0 of the bag, once before each `putOn`: steps 20005 and 20006, then
 * 20007 and 20008.
 */
const firstPiece = (id: number): GuideRow =>
  step(id, `${TAB}/RoleUI/contentRoot/BagView`, "mid/bagList/view/content/bagItem#0", "点击装备查看详情", true);
const putOn = (id: number): GuideRow =>
  step(id, `${POPUP}/EquipDesView`, "Node/page2/buttom/btn", "点击穿戴装备提升属性", true);

export const guideSteps = (): GuideRow[] => {
  // Looked up rather than written out, so the text follows a renamed skill. If skill 100801 were
  // gone, step 30002 would print the word undefined.
  const firstSkill = skills().find((skill) => skill.id === 100801)?.name;
  return [
    step(
      10001,
      `${TAB}/FightUIView`,
      "BottomNode/btnStart",
      "天使和恶魔都对我们虎视眈眈！\n我们不能坐以待毙，我会保护你的，战斗吧！孩子！",
    ),
    step(20001, `${POPUP}/BattleResultView`, "btnSure"),
    step(20002, `${TAB}/FightUIView`, "BottomNode/upLvBtn", "通过击杀恶魔得到经验能够进行升级了，点击升级选择属性"),
    step(20003, `${POPUP}/UpLvView`, "middle/defualtBtn", "点击升级提升属性"),
    step(20004, MAIN, `${BAR}/btnHero`, "点击角色查看刚才战斗中掉落的装备"),
    firstPiece(20005),
    putOn(20006),
    firstPiece(20007),
    putOn(20008),
    step(20009, MAIN, `${BAR}/btnFight`, "点击战斗返回主界面"),
    step(20010, `${TAB}/FightUIView`, "BottomNode/btnStart"),
    step(30001, MAIN, `${BAR}/btnTalent`, "点击天赋挖掘自身潜在的力量，学习技能提升自己"),
    step(30002, `${TAB}/TalentView`, "ScrollView/view/content/item1", `点击${firstSkill}`),
    step(30003, `${POPUP}/SkillDesView`, "btnActive", "点击解锁", true),
    step(40001, MAIN, `${BAR}/btnShop`, "商城功能解锁了，我们去看看"),
    step(40002, `${TAB}/GemShopView`, "ScrollView/view/content/3lianNode/freeBtn", "点击免费抽取，抽取宝石", true),
    step(40003, `${POPUP}/GemShopDrawResult`, "MediumBtn"),
    step(40004, MAIN, `${BAR}/btnGem`, "去查看抽取的宝石并进行镶嵌"),
    step(50001, `${TAB}/FightUIView`, "BottomNode/btnFuBen", "副本功能解锁了"),
    step(50002, `${POPUP}/DungeonList`, "list/view/content/item", "挑战副本可以获取大量钻石以及圣物", true),
    step(50003, `${POPUP}/DungeonDes`, "btnFight"),
    step(60001, MAIN, `${BAR}/btnHero`, "符文功能解锁了,可以带来大幅的属性加成和特殊效果"),
    step(60002, `${TAB}/RoleUI`, "ToggleContainer/toggleRune", "点击查看符文系统界面"),
    step(60003, MAIN, `${BAR}/btnFight`, "现在还没有得到符文，可以通过去挑战地牢副本获取大量符文碎片"),
  ];
};

/**
 * Numbers without a text of their own, such as 1704 and 2204, have no row here.
 */
export const serverErrorCodes = (): ServerErrorCodeRow[] => [
  { id: 1207, ch: "非法重连，请重新登录" },
  { id: 1512, ch: "您的账号已在其它设备登录!" },
  { id: 1701, ch: "道具数量不足" },
  { id: 1702, ch: "资源不足" },
  { id: 1703, ch: "今日次数已用完" },
  { id: 1705, ch: "条件未达成" },
  { id: 2201, ch: "符文不存在" },
  { id: 2202, ch: "符文孔位不存在" },
  { id: 2203, ch: "符文孔位未解锁" },
  { id: 2205, ch: "已穿戴符文不能用于合成" },
  { id: 2206, ch: "符文合成材料不匹配" },
  { id: 2207, ch: "已穿戴符文不能分解" },
  { id: 2208, ch: "符文孔位强化已达上限" },
];
