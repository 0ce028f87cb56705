export enum DungeonType {
  /** The treasure dungeon. */
  TYPE1 = 1,
  /** The abyss dungeon. */
  TYPE2 = 2,
}

export const DungeonName: Readonly<Record<number, string>> = {
  [DungeonType.TYPE1]: "秘宝之地",
  [DungeonType.TYPE2]: "深渊地牢",
};
