/*
 * Lays out one row of the inbox, which answers to a tap as a whole and is filled through the
 * fields of MailListItem.
 */
import { QoButton } from "#framework";
import { colors, KitSprite, Picture, Text } from "#kit";
import { fields } from "#prefab";
import { MailListItem } from "#screens/social/mail/MailListItem";

const item = fields(MailListItem);

/**
 * Shared by the unread and the read envelope so that they cover each other exactly and differ only
 * in tint.
 */
const ENVELOPE = { of: "common:icon/sign/mail", x: -244, width: 76, height: 76 };

/**
 * The title ends at -184 + 392 = 208, which keeps it 16 clear of the gift picture that begins at
 * 224.
 */
export default (
  <node width={620} height={120}>
    <MailListItem />
    <QoButton press={0.98} handlers={item.onClick} />
    <KitSprite of="plate" name="bg" width={616} height={114} />
    <Picture bind={item.unRead} {...ENVELOPE} />
    <Picture bind={item.isRead} {...ENVELOPE} color={colors.steel} />
    <KitSprite of="dot" bind={item.redpoint} x={-208} y={30} />
    <Text bind={item.title} x={-184} y={20} width={392} height={40} align="left" size={30} bold />
    <Text bind={item.startTime} x={-184} y={-22} align="left" font="count" size={24} />
    <Picture bind={item.haveReward} of="common:icon/sign/gift" x={254} width={60} height={60} />
  </node>
);
