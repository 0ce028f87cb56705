/*
 * Lays out the inbox popup: a list of mail cells, a hint for an empty inbox, and two buttons that
 * act on the whole list.
 */
import { ViewType } from "#framework";
import { EmptyHint, GoldButton, KitSprite, List, PopIn, SideButton, Window } from "#kit";
import { fields } from "#prefab";
import { MailListView } from "#screens/social/mail/MailListView";

const view = fields(MailListView);

/**
 * The list is 16 smaller than its well both ways, which leaves a rim of 8. Its width of 620 is
 * also that of the cell prefab, so change them together.
 */
export default (
  <node fill>
    <MailListView type={ViewType.POPUP} />
    <PopIn />
    <Window width={688} height={1000} title="邮件" close={view.close} />
    <KitSprite of="well" name="well" y={40} width={636} height={768} />
    <List bind={view.mailList} cell="ui:Mail/mailListItem" y={40} width={620} height={752} />
    <EmptyHint bind={view.emptyTip} icon="common:icon/sign/mail" y={40}>
      暂无邮件
    </EmptyHint>
    <SideButton name="btnDelete" x={-150} y={-414} width={260} click={view.onClickDelete}>
      删除已读
    </SideButton>
    <GoldButton name="btnOnekey" x={150} y={-414} width={260} click={view.onClickOneKey}>
      一键领取
    </GoldButton>
  </node>
);
