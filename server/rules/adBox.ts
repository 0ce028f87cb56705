/*
 * Offers a chest through a single record on the player. While `row` is above 0 a box waits until
 * `until`; with `row` at 0, `until` is the moment from which the next one may come. passTime moves
 * the record from one state to the other, and opening a box starts the pause early.
 */
import type { t_ad_box } from "../../src/protocol";
import { AD_BOX_PAUSE_SECONDS, AD_BOX_SECONDS, AD_BOX_STAGES } from "../numbers";
import type { Player } from "../state";
import { mustRow, rowsOf } from "../tables";
import { advertsLeft, useAdvert } from "./adverts";
import { type Feature, type Step, whole } from "./Feature";
import { demand } from "./Refusal";
import { seconds } from "./records";
import { grant } from "./rewards";

const COUNTER = 2;

/** The box that waits, if any does; one whose time is over is gone. */
const waitingBox = ({ adBox }: Player, now: number) =>
  adBox.row > 0 && seconds(now) < adBox.until ? adBox : undefined;

function offer(player: Player, now: number): { ad_box?: t_ad_box } {
  const box = waitingBox(player, now);
  if (!box) return {};
  // Adverts already taken are the limit less those left: with a limit of 5 and 3 left, ad_times is
  // 2.
  const taken = mustRow("base_sys_ad_times", COUNTER).times - advertsLeft(player, COUNTER);
  return { ad_box: { end_timestamp: box.until, reward_base_id: box.row, ad_times: taken } };
}

const canCome = (player: Player): boolean => player.features.includes(7) && advertsLeft(player, COUNTER) > 0;

/** A chest that flies by every few minutes and opens for an advert. */
export const adBox: Feature = {
  requests: {
    ad_box_info: ({ player, now }) => offer(player, now),

    ad_box_reward(step) {
      const { player, now } = step;
      const box = waitingBox(player, now);
      demand(box);
      useAdvert(step, COUNTER);
      // The record is replaced, not changed, so `box` still holds the row that the reward is read
      // from below.
      player.adBox = { row: 0, until: seconds(now) + AD_BOX_PAUSE_SECONDS };
      return { reward_list: grant(step, mustRow("base_ad_box_reward", box.row).reward) };
    },
  },
  views: {
    ad_box_update: whole("ad_box_info", offer),
  },
  passTime({ player, now }: Step) {
    // Only after the clock was set back is there so long to wait.
    if (player.adBox.until > seconds(now) + AD_BOX_SECONDS) player.adBox = { row: 0, until: 0 };
    if (player.adBox.row > 0 && !waitingBox(player, now)) {
      // The pause counts from the end of the box, not from now. After a long absence it is already
      // over, and the same call goes on to offer a new box.
      player.adBox = { row: 0, until: player.adBox.until + AD_BOX_PAUSE_SECONDS };
    }
    if (player.adBox.row > 0 || seconds(now) < player.adBox.until || !canCome(player)) return;
    // Rows count from 1: if AD_BOX_STAGES were 10, stage 25 would give row 3. Late stages stay at
    // the last row.
    const row = Math.min(1 + Math.floor(player.stage / AD_BOX_STAGES), rowsOf("base_ad_box_reward").length);
    player.adBox = { row, until: seconds(now) + AD_BOX_SECONDS };
  },
  nextMoment: (player) => (player.adBox.row > 0 || canCome(player) ? player.adBox.until * 1000 : undefined),
};
