/*
 * Keeps the sorted mails of the inbox and sends its requests. The requests change nothing locally:
 * the list changes only when a full list or an update from the server is applied.
 */
import { ModelBase } from "#framework";
import { NetUtil } from "#net";
import {
  c2s_proto_id,
  type Long,
  longEquals,
  longToDecimalString,
  type s2c_player_mail_info,
  type s2c_player_mail_update,
  type t_player_mail,
} from "#protocol";
import { isUnread, MailClaims } from "./mails";

/** Unread first, then the newest, then by the text of the id, descending. */
function compareMails(a: t_player_mail, b: t_player_mail): number {
  // A missing date counts as 0 and sorts behind dated mails of the same read state. Ids compare as
  // text, so "9" comes before "10".
  return (
    Number(isUnread(b)) - Number(isUnread(a)) ||
    (b.create_timestamp ?? 0) - (a.create_timestamp ?? 0) ||
    longToDecimalString(b.id).localeCompare(longToDecimalString(a.id))
  );
}

/** The inbox while its list is open. */
export class MailListModel extends ModelBase {
  mailList: readonly t_player_mail[] = [];

  applyInfo({ mail_list = [] }: s2c_player_mail_info): void {
    this.mailList = [...mail_list].sort(compareMails);
  }

  applyUpdate({ del_list = [], update_list = [] }: s2c_player_mail_update): void {
    // Updated mails are taken out as well, so the new version replaces the old one and does not
    // double it. A mail in both lists therefore stays, as updated.
    const replaced = [...del_list, ...update_list.map(({ id }) => id)];
    const kept = this.mailList.filter((mail) => !replaced.some((id) => longEquals(id, mail.id)));
    this.mailList = [...kept, ...update_list].sort(compareMails);
  }

  requestInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_player_mail_info, {});
  }

  requestRead(id: Long | undefined): void {
    if (id) NetUtil.send(c2s_proto_id.c2s_player_mail_read, { id });
  }

  /** Claims the attachments of all mails. */
  requestReward(): void {
    MailClaims.request(null);
  }

  requestDeleteRead(): void {
    NetUtil.send(c2s_proto_id.c2s_player_mail_delete, {});
  }
}
