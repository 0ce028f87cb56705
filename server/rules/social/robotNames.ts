/*
 * Makes up names for robots from fixed nicknames and from combinations of a prefix and a title.
 */
import type { Random } from "../../random";

const words = (text: string): string[] => text.split(" ");

const PREFIXES = words("孤影 暮色 北境 无名 断罪 逐风 寒鸦 赤焰 霜月 荒原 黎明 夜雨 灰烬 星陨");
const TITLES = words("剑客 行者 骑士 猎人 旅人 守望 之刃 游侠 领主 使徒");
const NICKNAMES = words(
  "一刀一个小恶魔 挂机使我快乐 今天也没出货 别打我脸 再刷亿把 欧皇本皇 非酋的逆袭 奶茶三分糖 半夜不睡觉 " +
    "橘猫很能打 下班就上线 咸鱼翻身 路过的勇者 专业捡垃圾 风起长安 南山有鹿 小满 阿七 老白 木子 " +
    "大魔王的表弟 躺赢专家 一剑霜寒 人间烟火 Nova Kiki Leo丶 Zero 夜航船 山海皆可平",
);
/**
 * 14 prefixes with 10 titles give 140 names.
 */
const FULL_NAMES = PREFIXES.flatMap((prefix) => TITLES.map((title) => prefix + title));

/** Different names of the kind that players choose: about a third are nicknames. */
export function robotNames(random: Random, count: number): string[] {
  // For 50 names, ceil(50 / 3) = 17 are nicknames and 33 are combined.
  const nicknames = random.draw(NICKNAMES, Math.ceil(count / 3));
  // The outer draw takes all of them again, to mix both kinds.
  return random.draw([...nicknames, ...random.draw(FULL_NAMES, count - nicknames.length)], count);
}
