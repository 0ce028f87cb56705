/** The equipment slots, which are also the parts that take gems. */
export enum PosType {
  Weapon = 1,
  Helmet = 2,
  Clothes = 3,
  Ring = 4,
  Pants = 5,
  Shoes = 6,
}

export const PosName: Readonly<Record<number, string>> = {
  [PosType.Weapon]: "武器",
  [PosType.Helmet]: "头盔",
  [PosType.Clothes]: "衣服",
  [PosType.Ring]: "戒指",
  [PosType.Pants]: "裤子",
  [PosType.Shoes]: "鞋子",
};

export function getPosName(pos: number | undefined): string {
  return PosName[pos ?? 0] ?? "未知部位";
}
