import { formatClock } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, type Long, longEquals, numberToLong, type t_player_mail } from "#protocol";

export enum MailStatus {
  Unread = 1,
  Read = 2,
  Rewarded = 3,
}

export const isUnread = ({ status = MailStatus.Unread }: t_player_mail): boolean => status === MailStatus.Unread;

export const hasUnclaimedReward = ({ reward = [], status }: t_player_mail): boolean =>
  reward.length > 0 && status !== MailStatus.Rewarded;

export const titleOf = ({ title }: t_player_mail): string => title || "无标题邮件";

/** Such as "2024-3-5 08:04:09", in local time; empty for a mail without a date. */
export function dateOf({ create_timestamp }: t_player_mail): string {
  if (!create_timestamp) return "";
  const date = new Date(create_timestamp * 1000);
  const time = formatClock(date.getHours() * 3600 + date.getMinutes() * 60 + date.getSeconds());
  return `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()} ${time}`;
}

/** The reply to a claim names no mail, and may arrive when another one is shown. */
export class MailClaims {
  private static lastId: Long | null = null;

  /** @param id none for all mails */
  static request(id: Long | null): void {
    MailClaims.lastId = id;
    NetUtil.send(c2s_proto_id.c2s_player_mail_reward, { id: id ?? numberToLong(0) });
  }

  /** False when the last claim was for another single mail. */
  static covers({ id }: t_player_mail): boolean {
    return MailClaims.lastId === null || longEquals(MailClaims.lastId, id);
  }
}
