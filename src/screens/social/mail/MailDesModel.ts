/*
 * Holds the mail that the detail screen shows in an observable. Replacing the whole value, as
 * markRewarded does with a copy, is what makes the screen redraw.
 */
import { ModelBase, Observable } from "#framework";
import type { t_player_mail } from "#protocol";
import { hasUnclaimedReward, MailClaims, MailStatus } from "./mails";

export class MailDesModel extends ModelBase {
  readonly mail = new Observable<t_player_mail>({});

  get canReward(): boolean {
    return hasUnclaimedReward(this.mail.value);
  }

  requestReward(): void {
    const { id } = this.mail.value;
    if (id && this.canReward) MailClaims.request(id);
  }

  markRewarded(): void {
    this.mail.value = { ...this.mail.value, status: MailStatus.Rewarded };
  }
}
