import type { t_ad_box } from "#protocol";
import { AD_BOX_GRACE_SECONDS, AD_BOX_PAUSE_SECONDS, AD_BOX_SECONDS, AD_BOX_STAGES } from "../../config";
import { FuncOpenId, SysAdTimesId } from "../../ids";
import type { Player } from "../../state";
import { mustRow, rowsOf } from "../../tables";
import { advertsLeft, useAdvert } from "../economy/adverts";
import { grant } from "../economy/rewards";
import { type Feature, type Transaction, whole } from "../Feature";
import { demand } from "../Refusal";
import { seconds } from "../records";

/** The second at which the box is gone, or at which the next one may come. */
const nextChange = ({ adBox }: Player): number => adBox.until + (adBox.row > 0 ? AD_BOX_GRACE_SECONDS : 0);

/** The box that can be opened, if any. The client takes it off the screen at its announced end by itself. */
const waitingBox = (player: Player, now: number) =>
  player.adBox.row > 0 && seconds(now) < nextChange(player) ? player.adBox : undefined;

function offer(player: Player, now: number): { ad_box?: t_ad_box } {
  const box = waitingBox(player, now);
  if (!box) return {};
  const taken = mustRow("base_sys_ad_times", SysAdTimesId.AdBox).times - advertsLeft(player, SysAdTimesId.AdBox);
  return { ad_box: { end_timestamp: box.until, reward_base_id: box.row, ad_times: taken } };
}

const canCome = (player: Player): boolean =>
  player.features.includes(FuncOpenId.AdBox) && advertsLeft(player, SysAdTimesId.AdBox) > 0;

/** A chest that flies by every few minutes and opens for an advert. */
export const adBox: Feature = {
  requests: {
    ad_box_info: ({ player, now }) => offer(player, now),

    ad_box_reward(tx) {
      const { player, now } = tx;
      const box = waitingBox(player, now);
      demand(box);
      useAdvert(tx, SysAdTimesId.AdBox);
      player.adBox = { row: 0, until: seconds(now) + AD_BOX_PAUSE_SECONDS };
      return { reward_list: grant(tx, mustRow("base_ad_box_reward", box.row).reward) };
    },
  },
  projections: {
    ad_box_update: whole("ad_box_info", offer),
  },
  passTime({ player, now }: Transaction) {
    // Only after the clock was set back is there so long to wait.
    if (player.adBox.until > seconds(now) + AD_BOX_SECONDS) player.adBox = { row: 0, until: 0 };
    if (player.adBox.row > 0 && !waitingBox(player, now)) {
      player.adBox = { row: 0, until: player.adBox.until + AD_BOX_PAUSE_SECONDS };
    }
    if (player.adBox.row > 0 || seconds(now) < player.adBox.until || !canCome(player)) return;
    const row = Math.min(1 + Math.floor(player.stage / AD_BOX_STAGES), rowsOf("base_ad_box_reward").length);
    player.adBox = { row, until: seconds(now) + AD_BOX_SECONDS };
  },
  nextMoment: (player) => (player.adBox.row > 0 || canCome(player) ? nextChange(player) * 1000 : undefined),
};
