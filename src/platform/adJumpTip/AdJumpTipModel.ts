import { ModelBase } from "#framework";

/** A ticket was spent, the player wants to see the advert, or neither. */
export type AdJumpTipResult = "ticket" | "watch" | "close";

export interface AdJumpTipParam {
  /** Called exactly once for each opening. */
  onResult?: (result: AdJumpTipResult) => void;
}

export class AdJumpTipModel extends ModelBase {
  onResult: AdJumpTipParam["onResult"] | null = null;
  /** The present opening has its answer, or will have it from the ticket under way. */
  isAnswered = true;
  /** The server has been asked to take a ticket. */
  isUsingTicket = false;
}
