/** The rows of `base_item` that code refers to. */
export enum ItemId {
  AdFreeCard = 110001,
  /** Replaces one advert. */
  AdSkipTicket = 110002,
  RouletteTicket = 110003,
  WingFeather = 110004,
  AngelStone = 110005,
  DevilStone = 110006,
  AngelWings = 110007,
  DevilWings = 110008,
  RuneEssence = 110009,
}
