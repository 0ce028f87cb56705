/*
 * Keeps a player's letters, from sending to expiry. Other rules build a letter from a template and
 * send it; it is stored with its gift, and nothing is granted until the player claims it. Reading
 * and claiming replace the stored letter by a copy with a new status, and the update message is
 * derived from the difference between the lists. An open gift protects a letter from deletion by
 * the player, but not from expiry.
 */
import { longToNumber, numberToLong, type t_player_mail } from "#protocol";
import { MAIL_DAYS } from "../../config";
import { FuncOpenId, RedPointId } from "../../ids";
import type { Mail, Player, Prize } from "../../state";
import { mustRow } from "../../tables";
import { grant } from "../economy/rewards";
import { type Feature, idOf, listChanges, projection, type Transaction } from "../Feature";
import { demand } from "../Refusal";
import { rewardRecord, seconds } from "../records";

const UNREAD = 1;
const READ = 2;
const CLAIMED = 3;

const DAY_SECONDS = 86_400;

/** Rows of `base_mail`. */
export enum MailTemplate {
  Welcome = 1,
  ArenaDaily = 2,
  ArenaStage = 3,
  Leaderboard = 4,
}

type Letter = Pick<Mail, "title" | "content" | "reward">;

/**
 * Newest letters stand first. The id is taken from the player's own counter, which moves on with
 * each letter, and the times are in seconds although now is in milliseconds.
 */
export function sendMail(player: Player, now: number, letter: Letter): void {
  const created = seconds(now);
  const mail = { id: player.nextId++, ...letter, status: UNREAD, created, ends: created + MAIL_DAYS * DAY_SECONDS };
  player.mails = [mail, ...player.mails];
}

/** A letter from its template, with a name or a rank filled in. */
export function letterFrom(template: MailTemplate, filling: string | number, reward: readonly Prize[]): Letter {
  const { title, content } = mustRow("base_mail", template);
  // The filling is passed as a function because replaceAll gives "$" sequences in a replacement
  // string a special meaning, and a name may contain them.
  return { title, content: content.replaceAll("{1}", () => String(filling)), reward };
}

/**
 * Reading doesn't matter here: a letter can be claimed unread, and one without a gift can't be
 * claimed at all.
 */
const canClaim = ({ reward, status }: Mail): boolean => reward.length > 0 && status !== CLAIMED;

const mailRecord = (mail: Mail): t_player_mail => ({
  id: numberToLong(mail.id),
  title: mail.title,
  content: mail.content,
  reward: mail.reward.map(rewardRecord),
  status: mail.status,
  create_timestamp: mail.created,
  end_timestamp: mail.ends,
});

/** Letters with gifts. */
export const mail: Feature = {
  unlock: FuncOpenId.Mail,
  requests: {
    player_mail_info: ({ player }) => ({ mail_list: player.mails.map(mailRecord) }),

    player_mail_read({ player }, { id }) {
      const wanted = longToNumber(id);
      demand(player.mails.some((mail) => mail.id === wanted));
      // Just an unread letter changes. Without the status check, opening a claimed letter again
      // would set it back to READ and make its gift claimable once more.
      const read = (mail: Mail) => (mail.id === wanted && mail.status === UNREAD ? { ...mail, status: READ } : mail);
      player.mails = player.mails.map(read);
      return { ret: 1 };
    },

    player_mail_reward(tx: Transaction, { id }) {
      const { player } = tx;
      const wanted = longToNumber(id);
      // An id of 0 claims all open gifts at once. Letters already claimed or without a gift are
      // passed over, and the request is refused when none remains.
      const claimed = player.mails.filter((mail) => canClaim(mail) && (wanted === 0 || mail.id === wanted));
      demand(claimed.length > 0);
      // The letters are marked before the grant; the list of claimed ones still holds the old
      // objects, whose rewards are paid below.
      player.mails = player.mails.map((mail) => (claimed.includes(mail) ? { ...mail, status: CLAIMED } : mail));
      return {
        reward: grant(
          tx,
          claimed.flatMap((mail) => mail.reward),
        ),
      };
    },

    player_mail_delete({ player }) {
      // What goes is read letters without a gift and claimed ones; unread letters stay.
      player.mails = player.mails.filter((mail) => mail.status === UNREAD || canClaim(mail));
      return { ret: 1 };
    },
  },
  projections: {
    player_mail_update: projection(
      "player_mail_info",
      (player) => player.mails,
      (before, now) =>
        listChanges(before, now, idOf, mailRecord).map(({ lists, gone }) => ({
          update_list: [...lists.add_list, ...lists.update_list],
          del_list: gone.map(numberToLong),
        })),
    ),
  },
  redPoints: (player) =>
    player.mails.some((mail) => mail.status === UNREAD || canClaim(mail)) ? [[RedPointId.Mail]] : [],
  newDay({ player, now }) {
    // A letter whose end is exactly now is dropped too, together with any unclaimed gift. Expiry
    // is checked at the change of day, so a letter can outlast its end by some hours.
    player.mails = player.mails.filter((mail) => mail.ends > seconds(now));
  },
};
