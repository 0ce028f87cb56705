/*
 * Turns a table of names into sign pictures, 84 wide, with the table's key used unchanged as the
 * picture's name. A tone is usually a named one, but a pair of colours works too, as the check
 * mark shows. Several names may give the same picture: power and attack are both crossed swords in
 * ember, yet each can be changed without touching the other.
 */
import { type IconTone, icon } from "#art/icon";
import type { Recipe } from "#recipe";

/** The signs of tabs, entries and buttons, by what they lead to or say. */
const SIGNS: Record<string, [shape: string, tone: IconTone]> = {
  // Tabs
  shop: ["open-treasure-chest", "gold"],
  hero: ["visored-helm", "metal"],
  fight: ["crossed-swords", "metal"],
  gem: ["emerald", "violet"],
  talent: ["dead-wood", "green"],
  // Entries
  dungeon: ["dungeon-gate", "metal"],
  mail: ["envelope", "bone"],
  battlePass: ["tied-scroll", "bone"],
  sevenDaySign: ["calendar", "metal"],
  roulette: ["ship-wheel", "gold"],
  rank: ["laurels-trophy", "gold"],
  arena: ["greek-temple", "metal"],
  gift: ["present", "red"],
  welfare: ["hourglass", "ember"],
  dayGift: ["locked-chest", "gold"],
  setting: ["cog", "metal"],
  // Values
  diamond: ["cut-diamond", "blue"],
  level: ["upgrade", "blue"],
  essence: ["candle-flame", "ember"],
  power: ["crossed-swords", "ember"],
  attack: ["crossed-swords", "ember"],
  defence: ["shield", "metal"],
  life: ["hearts", "red"],
  // Chests and marks
  chest: ["locked-chest", "leather"],
  chestOpen: ["open-treasure-chest", "gold"],
  star: ["round-star", "gold"],
  done: ["check-mark", ["#B4F08A", "#5DB848"]],
  refuse: ["cross-mark", "red"],
  // Deeds
  bag: ["swap-bag", "leather"],
  share: ["share", "bone"],
  turn: ["clockwise-rotation", "bone"],
  anvil: ["anvil-impact", "metal"],
  skills: ["spell-book", "violet"],
  relics: ["holy-grail", "gold"],
  wings: ["feathered-wing", "bone"],
  skin: ["battle-gear", "blue"],
  music: ["musical-notes", "bone"],
  sound: ["speaker", "bone"],
};

/**
 * Nothing is added to the name here, unlike the numbered icons, so renaming a key renames the
 * picture, and whoever asks for it by the old name must follow.
 */
const signs: Recipe = () =>
  Object.fromEntries(Object.entries(SIGNS).map(([name, [shape, tone]]) => [name, icon(shape, tone, 84)]));

export default signs;
