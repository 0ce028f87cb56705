/*
 * Checks that masking reaches into nested records and arrays and leaves other values alone.
 */
import { expect, test } from "vitest";
import { numberToLong } from "#protocol";
import { withoutSecrets } from ".";

test("credentials are masked wherever they stand, and nothing else changes", () => {
  const player_id = numberToLong(7);
  const taptap = { kid: "k", mac_key: "m", token_type: "mac" };
  // `taptap` is no secret name, so its fields are masked singly; `accessToken` is one and goes
  // whole.
  expect(withoutSecrets({ channel_id: 102, taptap, raw: [{ accessToken: taptap }] })).toEqual({
    channel_id: 102,
    taptap: { kid: "***", mac_key: "***", token_type: "mac" },
    raw: [{ accessToken: "***" }],
  });
  expect(withoutSecrets({ player_id, reconnect_token: "t" })).toEqual({ player_id, reconnect_token: "***" });
  // The masked record is a copy; the caller's own stays usable.
  expect(taptap.kid).toBe("k");
});
