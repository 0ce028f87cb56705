import { PlayerPrefService } from "#data";
import { Context } from "#framework";
import { Long, longToDecimalString } from "#protocol";

/** All that the client holds of the player, in an order that does not depend on how it came. */
export function playerSnapshot(): unknown {
  const { playerModel, adBox } = Context.requireService(PlayerPrefService);
  return JSON.parse(JSON.stringify({ ...playerModel, adBox }), (_name, value) => {
    if (Long.isLong(value)) return longToDecimalString(value);
    return Array.isArray(value) ? value.sort((a, b) => (JSON.stringify(a) < JSON.stringify(b) ? -1 : 1)) : value;
  });
}
