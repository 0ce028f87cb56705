/*
 * Turns the raw mail into display text and slot data, and decides what a server message means for
 * the shown mail. A matching update is written into the model, while the returned word tells the
 * view whether to close.
 */
import { BindModel, ViewModelBase } from "#framework";
import { longEquals, type s2c_player_mail_info, type s2c_player_mail_update, type t_player_mail } from "#protocol";
import type { SlotReward } from "#screens/rewards/RewardSlot";
import { MailDesModel } from "./MailDesModel";
import { dateOf, MailClaims, MailStatus, titleOf } from "./mails";

@BindModel(MailDesModel)
export class MailDesViewModel extends ViewModelBase<MailDesModel> {
  get titleText(): string {
    return `标题：${titleOf(this.mail)}`;
  }

  get startTimeText(): string {
    const date = dateOf(this.mail);
    return date && `时间：${date}`;
  }

  /** For a rich text, which must show any markup of the mail as plain characters. */
  get contentText(): string {
    const { content = "" } = this.mail;
    // The ampersand goes first, or the "&" of a fresh "&lt;" would be escaped again. Line breaks
    // go last, so that their "<br/>" stays markup.
    return content.replace(/&/g, "&amp;").replace(/</g, "&lt;").replace(/>/g, "&gt;").replace(/\r?\n/g, "<br/>");
  }

  get rewards(): SlotReward[] {
    const isClaimed = this.mail.status === MailStatus.Rewarded;
    return (this.mail.reward ?? [])
      .map(({ base_id = 0, num = 1, quality, lv }) => ({ id: base_id, amount: num, quality, lv, isClaimed }))
      .filter(({ id }) => id > 0);
  }

  /** A mail that the whole inbox no longer lists has been deleted. */
  handleMailInfo({ mail_list = [] }: s2c_player_mail_info): "close" | "refresh" {
    // Anything but a refresh closes, including the "none" for a mail that is missing from the
    // list.
    return this.handleMailUpdate({ update_list: mail_list }) === "refresh" ? "refresh" : "close";
  }

  handleMailUpdate({ del_list = [], update_list = [] }: s2c_player_mail_update): "close" | "refresh" | "none" {
    const shownId = this.mail.id;
    if (!shownId) return "none";
    // Deletion is checked first, so a mail in both lists closes the screen.
    if (del_list.some((id) => longEquals(id, shownId))) return "close";
    const update = update_list.find(({ id }) => longEquals(id, shownId));
    if (!update) return "none";
    this.model.mail.value = update;
    return "refresh";
  }

  handleRewardResult(): void {
    // The reply carries no id, so the last claim decides whether it concerns this mail.
    if (MailClaims.covers(this.mail)) this.model.markRewarded();
  }

  private get mail(): t_player_mail {
    return this.model.mail.value;
  }
}
