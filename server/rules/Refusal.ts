/** Rows of `base_server_error_code`: what the server has to say to a player. */
export const Code = {
  NotResumed: 1207,
  LoggedInElsewhere: 1512,
  ItemsShort: 1701,
  ResourcesShort: 1702,
  NothingLeftToday: 1703,
  NotAllowed: 1705,
  NoSuchRune: 2201,
  NoSuchRuneSlot: 2202,
  RuneSlotLocked: 2203,
  WornRuneInForge: 2205,
  FragmentsDoNotMatch: 2206,
  WornRuneDecomposed: 2207,
  RuneSlotAtHighestLevel: 2208,
} as const;

/** Ends a request without any effect: its reply carries the code and nothing else. */
export class Refusal extends Error {
  constructor(readonly code: number) {
    super(`refused with ${code}`);
  }
}

export function demand(condition: unknown, code: number = Code.NotAllowed): asserts condition {
  if (!condition) throw new Refusal(code);
}
