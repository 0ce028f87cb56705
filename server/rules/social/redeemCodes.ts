/*
 * Looks up a typed code and grants its gift; unknown and used codes are answered with ret 0 and a
 * text instead of a refusal.
 */
import { REDEEM_CODES } from "../../config";
import { grant } from "../economy/rewards";
import type { Feature } from "../Feature";

/** Gift codes, each once per player. Case and surrounding spaces don't matter. */
export const redeemCodes: Feature = {
  requests: {
    redeem_code(tx, request) {
      // This form is both looked up and remembered, so the configured codes must be in upper case.
      const code = (request.code ?? "").trim().toUpperCase();
      const gift = REDEEM_CODES.get(code);
      if (!gift) return { ret: 0, info: "兑换码无效" };
      if (tx.player.usedCodes.includes(code)) return { ret: 0, info: "兑换码已使用" };
      tx.player.usedCodes = [...tx.player.usedCodes, code];
      return { ret: 1, info: "兑换成功", reward_list: grant(tx, gift) };
    },
  },
};
