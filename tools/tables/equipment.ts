/*
 * Builds the rows for equipment, its qualities, appearances and suits, and for resources, items
 * and relics. Ids are sums of a fixed base, a position or type and a running number, so rows can
 * refer to each other without a lookup: equips and appearanceSuits both reach an appearance
 * through appearanceId. The look number runs through names, icons, palettes and attachments and
 * must mean the same in each.
 */
import type {
  AppearanceRow,
  AppearanceSuitRow,
  AttributePair,
  EquipQualityRow,
  EquipRow,
  ItemRow,
  RelicRow,
  ResourceRow,
} from "#data/rows";
import { BAND_STARTS, growth, numbers } from "./curve";

const POSITIONS = ["武器", "头盔", "衣服", "戒指", "裤子", "鞋子"];
/**
 * The ring is not visible on the hero, so it has no appearance, and BARE_PARTS and ATTACHMENTS
 * have no entry for it.
 */
const RING = 4;

/** Looks 3 to 14: four palettes of three sets of parts each. */
const PALETTES = ["守望", "游侠", "誓约", "黎明"];
const PARTS: Record<number, string[]> = {
  1: ["阔剑", "弯刃", "圣剑"],
  2: ["束额", "兜帽", "角盔"],
  3: ["札甲", "皮甲", "披风铠"],
  4: ["指环", "钻戒", "颅戒"],
  5: ["长裤", "护腿", "战裙甲"],
  6: ["长靴", "皮靴", "铁靴"],
};
const BARE_PARTS: Record<number, string> = { 1: "旧剑", 2: "短发", 3: "布衣", 5: "布裤", 6: "布鞋" };
const FIRST_LOOK = 3;
const LAST_LOOK = 14;

/**
 * Looks 3 to 5 give palette 0 and looks 12 to 14 palette 3. The remainder picks the part: weapon
 * look 7 is the second part of the second palette, 游侠弯刃.
 */
const paletteOf = (look: number): number => Math.floor((look - FIRST_LOOK) / 3);
const pieceName = (position: number, look: number): string =>
  PALETTES[paletteOf(look)] + PARTS[position][(look - FIRST_LOOK) % 3];

/**
 * Weapon look 4 is 501004. Parts end in the 506000s, and wings start at 507001, so the two cannot
 * collide.
 */
const appearanceId = (position: number, look: number): number => 500000 + 1000 * position + look;

/**
 * Weapon and ring give attack, the rest life, both rising with the stage on the common curve.
 * Clothes add a flat 2 defence that does not grow.
 */
const equipAttributes = (position: number, stage: number): AttributePair[] => {
  if (position === 1 || position === RING) return [[1, Math.round(120 * growth(stage - 1))]];
  const life: AttributePair = [3, Math.round(300 * growth(stage - 1))];
  return position === 3 ? [life, [2, 2]] : [life];
};

export const equips = (): EquipRow[] =>
  numbers(1, 6).flatMap((position) =>
    BAND_STARTS.map((stage, index) => {
      // The eleven bands take looks 4 to 14. Look 3 is left for events, as its unlock tip says.
      const look = index + 4;
      return {
        id: 200000 + 10000 * position + index + 1,
        name: pieceName(position, look),
        icon: `equip_${position}_${look}`,
        position,
        ...(position !== RING && { appearance_id: appearanceId(position, look) }),
        stage_id: stage,
        attr_list: equipAttributes(position, stage),
      };
    }),
  );

const QUALITY_COLORS: EquipQualityRow["quality_color"][] = [
  [205, 205, 205, 255],
  [92, 214, 92, 255],
  [90, 160, 255, 255],
  [190, 110, 255, 255],
  [255, 200, 60, 255],
  [255, 90, 80, 255],
  [255, 130, 220, 255],
];
const DROP_EFFECTS = ["", "lv", "lan", "zi", "huang", "hong", "cai"];

export const equipQualities = (): EquipQualityRow[] =>
  numbers(1, 15).map((id) => {
    // Fifteen qualities share seven colours: from the seventh on, background, colour and effect
    // stay the same while attr_rate and break_reward still rise.
    const shown = Math.min(id, QUALITY_COLORS.length);
    const effect = DROP_EFFECTS[shown - 1];
    return {
      id,
      bg: `img_wupindi_pinzhi${shown}`,
      quality_color: QUALITY_COLORS[shown - 1],
      ...(effect && { effect }),
      attr_rate: 8000 + 2000 * id,
      break_reward: [[4, 5 * id]],
    };
  });

/** The attachments of a look, in the order of the position's slots. */
const ATTACHMENTS: Record<number, (look: number) => string[]> = {
  // Weapon and clothes both supply hand pieces, told apart by the final 1 or 2. A position missing
  // here would make partAppearance throw.
  1: (look) => [`${look}-l-hand-1`, `${look}-r-hand-1`],
  2: (look) => [look === 1 ? "head" : `${look}-maozi`],
  3: (look) => [look === 1 ? "body" : `${look}-body`, `${look}-l-hand-2`, `${look}-r-hand-2`],
  5: (look) => [`${look}-l-leg`, `${look}-r-leg`],
  6: (look) => [`${look}-l-shoe`, `${look}-r-shoe`],
};

const partAppearance = (position: number, look: number, sort: number): AppearanceRow => {
  const bare = look === 1;
  const name = bare ? BARE_PARTS[position] : pieceName(position, look);
  return {
    id: appearanceId(position, look),
    name,
    icon: `equip_${position}_${look}`,
    quality: bare ? 1 : paletteOf(look) + 2,
    position,
    sort,
    unlock_tip: bare ? "初始外观" : look === FIRST_LOOK ? "活动获得" : `首次获得${name}`,
    reward: [2, 100],
    spine_attachments: ATTACHMENTS[position](look),
  };
};

const WING_KINDS = [
  { letter: "a", name: "天使之翼" },
  { letter: "b", name: "恶魔之翼" },
];
const STAGE_NUMERALS = ["一", "二", "三", "四", "五", "六", "七"];

/**
 * Type and stage count from 1 but the picture number from 0: type 2 at stage 3 is id 508003 with
 * icon wing-b-02.
 */
export const wingLook = (type: number, stage: number) => ({
  id: 506000 + 1000 * type + stage,
  name: `${WING_KINDS[type - 1].name}·${STAGE_NUMERALS[stage - 1]}阶`,
  icon: `wing-${WING_KINDS[type - 1].letter}-0${stage - 1}`,
});

const wingAppearance = (type: number, stage: number): AppearanceRow => {
  const look = wingLook(type, stage);
  return {
    ...look,
    quality: stage,
    position: 7,
    sort: stage,
    unlock_tip: `${WING_KINDS[type - 1].name}达到${STAGE_NUMERALS[stage - 1]}阶`,
    reward: [],
    tab: type,
    spine_attachments: [look.icon, look.icon],
  };
};

/**
 * Look 2 does not exist, so the sort value comes from the index and runs from 1 to 13 without a
 * gap.
 */
export const appearances = (): AppearanceRow[] => [
  ...[1, 2, 3, 5, 6].flatMap((position) =>
    [1, ...numbers(FIRST_LOOK, LAST_LOOK)].map((look, index) => partAppearance(position, look, index + 1)),
  ),
  ...[1, 2].flatMap((type) => numbers(1, 7).map((stage) => wingAppearance(type, stage))),
];

/**
 * A suit is the third set of its palette, looks 5, 8, 11 and 14. Its bonus grows by 500, or 5 %,
 * per suit.
 */
export const appearanceSuits = (): AppearanceSuitRow[] =>
  PALETTES.map((palette, index) => {
    const suit = index + 1;
    return {
      id: 600000 + suit,
      name: `${palette}套装`,
      icon: `suit_${suit}`,
      quality: suit + 1,
      sort: suit,
      unlock_tip: "集齐全部部件",
      appearance_ids: [1, 2, 3, 5, 6].map((position) => appearanceId(position, 3 * suit + 2)),
      attr_list: [
        [5, 500 * suit],
        [6, 500 * suit],
        [7, 500 * suit],
      ],
    };
  });

/**
 * The order fixes the ids that reward pairs use: [2, 100] in partAppearance is 100 diamonds, and
 * [4, 5 * id] in equipQualities pays 装备精华.
 */
export const resources = (): ResourceRow[] =>
  ["金币", "钻石", "经验", "装备精华", "天赋点"].map((name, index) => ({
    id: index + 1,
    name,
    icon: `res_${index + 1}`,
    quality: index + 1,
  }));

/**
 * Each position takes fifteen ids, one per quality: weapons 100001 to 100015, helmets from 100016.
 * More qualities need a wider step, or the ids overlap.
 */
const boxes = (): ItemRow[] =>
  POSITIONS.flatMap((name, index) =>
    numbers(1, 15).map((quality) => ({
      id: 100000 + 15 * index + quality,
      name: `${name}宝箱`,
      icon: `box_${index + 1}`,
      quality,
    })),
  );

const item = (id: number, name: string, quality: number, args?: Record<string, number>): ItemRow => ({
  id,
  name,
  icon: `item_${id}`,
  quality,
  ...(args && { args }),
});

export const items = (): ItemRow[] => [
  ...boxes(),
  item(110001, "免广告卡", 6, { privilege_id: 1 }),
  item(110002, "免广告次卡", 4),
  item(110003, "抽奖券", 4),
  item(110004, "羽翼之羽", 2),
  item(110005, "天使之石", 5),
  item(110006, "恶魔之石", 5),
  item(110007, "天使之翼", 5),
  item(110008, "恶魔之翼", 5),
  item(110009, "符文精华", 3),
];

const RELIC_MATERIALS = ["圣骨", "黄金", "紫晶"];
const RELIC_SHAPES = [
  "宝杯",
  "圣杯",
  "水晶球",
  "生命符",
  "王冠",
  "沙漏",
  "怀表",
  "龙首",
  "圣甲虫",
  "图腾",
  "眼盾",
  "神灯",
  "坠饰",
  "颅杖",
  "竖琴",
  "罗盘",
  "晶杖",
  "石板",
];

/**
 * Three materials times eighteen shapes make the 54 relics. Number 20 is the second shape in the
 * second material, 黄金圣杯, with quality 3 and 300 of attribute 7.
 */
export const relics = (): RelicRow[] =>
  numbers(1, 54).map((number) => {
    const set = Math.floor((number - 1) / RELIC_SHAPES.length);
    return {
      id: 400000 + number,
      name: RELIC_MATERIALS[set] + RELIC_SHAPES[(number - 1) % RELIC_SHAPES.length],
      icon: `relic_${number}`,
      quality: Math.ceil(number / 9),
      attr_list: [[[5, 7, 6, 16, 12, 13][(number - 1) % 6], 100 + 10 * number]],
    };
  });
