/*
 * Fills one inbox row from prepared data and passes a tap on to the callback in that data. Whether
 * the mail is unread picks the colours and one of two state nodes; the row holds no mail logic of
 * its own.
 */
import { type Color, type GameNode, type Label, registerComponent } from "#engine";
import { Item } from "#framework";
import type { MailListItemData } from "./MailListViewModel";

type RowColors = Readonly<Record<"title" | "date", Color>>;

const UNREAD: RowColors = { title: { r: 255, g: 217, b: 150, a: 255 }, date: { r: 255, g: 255, b: 255, a: 255 } };
const READ: RowColors = { title: { r: 163, g: 151, b: 139, a: 255 }, date: { r: 166, g: 166, b: 166, a: 255 } };

/** One mail of the inbox. */
export class MailListItem extends Item<MailListItemData> {
  redpoint!: GameNode;
  unRead!: GameNode;
  isRead!: GameNode;
  haveReward!: GameNode;
  title!: Label;
  startTime!: Label;

  private data: MailListItemData | null = null;

  /**
   * Sets every node and colour for both states, so a row that gets another mail keeps nothing of
   * its previous one.
   */
  override init(data: MailListItemData): void {
    const colors = data.unread ? UNREAD : READ;
    this.data = data;
    // A mail that has been read keeps its dot until its attachments are claimed.
    this.redpoint.active = data.unread || data.haveReward;
    this.unRead.active = data.unread;
    this.isRead.active = !data.unread;
    this.haveReward.active = data.haveReward;
    this.title.text = data.title;
    this.title.color = colors.title;
    this.startTime.text = data.startTime;
    this.startTime.color = colors.date;
  }

  onClick(): void {
    this.data?.onClick();
  }
}

registerComponent("MailListItem", MailListItem, ["redpoint", "unRead", "isRead", "haveReward", "title", "startTime"]);
