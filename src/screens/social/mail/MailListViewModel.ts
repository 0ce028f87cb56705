/*
 * Derives the row data of the inbox from the model's mails and guards the two bulk requests, which
 * are sent only when at least one mail would be affected.
 */
import { BindModel, openScreen, ViewKeys, ViewModelBase } from "#framework";
import type { t_player_mail } from "#protocol";
import { MailListModel } from "./MailListModel";
import { dateOf, hasUnclaimedReward, isUnread, titleOf } from "./mails";

export interface MailListItemData {
  title: string;
  startTime: string;
  unread: boolean;
  haveReward: boolean;
  onClick(): void;
}

@BindModel(MailListModel)
export class MailListViewModel extends ViewModelBase<MailListModel> {
  get mailItems(): MailListItemData[] {
    return this.model.mailList.map((mail) => ({
      title: titleOf(mail),
      startTime: dateOf(mail),
      unread: isUnread(mail),
      haveReward: hasUnclaimedReward(mail),
      // The row carries its own mail, so a tap needs no lookup by index after the list has been
      // sorted again.
      onClick: () => this.open(mail),
    }));
  }

  get hasRewardMail(): boolean {
    return this.model.mailList.some(hasUnclaimedReward);
  }

  get hasReadMail(): boolean {
    // False for an empty inbox. Claimed mails count as read here.
    return !this.model.mailList.every(isUnread);
  }

  requestOneKeyReward(): void {
    if (this.hasRewardMail) this.model.requestReward();
  }

  requestDeleteRead(): void {
    if (this.hasReadMail) this.model.requestDeleteRead();
  }

  private open(mail: t_player_mail): void {
    // Only asks the server; the row stays unread until an update arrives.
    if (isUnread(mail)) this.model.requestRead(mail.id);
    openScreen(ViewKeys.MailDesView, { mail });
  }
}
