import { ViewType } from "#framework";
import { colors, GoldButton, KitSprite, List, Picture, PopIn, SideButton, Text, Window } from "#kit";
import { fields } from "#prefab";
import { MailListView } from "#screens/social/mail/MailListView";

const view = fields(MailListView);

export default (
  <node fill>
    <MailListView type={ViewType.POPUP} />
    <PopIn />
    <Window width={688} height={1000} title="邮件" close={view.close} />
    <KitSprite of="well" name="well" y={40} width={636} height={768} />
    <List bind={view.mailList} cell="ui:Mail/mailListItem" y={40} width={620} height={752} />
    <node bind={view.emptyTip} y={40} active={false}>
      <Picture name="sign" of="common:icon/sign/mail" y={40} width={112} height={112} opacity={90} />
      <Text y={-48} size={28} color={colors.steel}>
        暂无邮件
      </Text>
    </node>
    <SideButton name="btnDelete" x={-150} y={-414} width={260} click={view.onClickDelete}>
      删除已读
    </SideButton>
    <GoldButton name="btnOnekey" x={150} y={-414} width={260} click={view.onClickOneKey}>
      一键领取
    </GoldButton>
  </node>
);
