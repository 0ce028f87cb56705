/*
 * Lays out the login page over the same title scene that the role creation page uses. An account
 * field and a server row share one panel, and the start button sits on the panel's lower edge.
 * Taps go to handlers of LoginView, which also holds the bound labels, lamp and hint that it can
 * change while the page is open. The age notice and the strip of text at the bottom follow the
 * safe area through their own widgets.
 */
import { EditBox, Label, Sprite } from "#engine";
import { QoButton, QoWidget } from "#framework";
import { colors, KitSprite, Picture, piece, StartButton, Text } from "#kit";
import { fields } from "#prefab";
import { LoginView } from "#startup/login/LoginView";

const view = fields(LoginView);

/**
 * The panel spans y -463 to -167, and the start button's centre at -455 lies 8 above its lower
 * edge. The age picture is anchored at its top, so its texts count downwards from there with
 * negative y. In the server row the name begins at -200 and the state at -52, which leaves 148 for
 * the name, as neither text has a width to hold it back.
 */
export default (
  <node fill>
    <LoginView />
    <prefab of="resources:Loading/TitleScene" name="bg" />

    <Picture name="ageTip" of="resources:Loading/texture/age" x={-292} width={108} height={84} anchorY={1}>
      <QoWidget alignTop top={16} isTopSafeAreaAdapter />
      <Text font="count" size={34} color={colors.brassLight} y={-26}>
        16+
      </Text>
      <Text size={22} bold y={-60}>
        适龄提示
      </Text>
    </Picture>

    <KitSprite of="panel" name="panel" bind={view.panel} y={-315} width={628} height={296} />
    <node name="nameEditBox" y={-236} width={580} height={88}>
      <Sprite frame={piece("well")} mode="sliced" />
      <EditBox bind={view.nameEditBox} placeholder="输入账号" maxLength={32} />
      <Picture name="figure" of="resources:Loading/texture/account" x={-248} />
      <node name="text" x={-202} width={460} anchorX={0}>
        <Label fontSize={30} align="left" color={colors.bone} />
      </node>
    </node>
    <node name="serverRow" y={-335} width={576} height={84}>
      <Sprite frame={piece("plate")} mode="sliced" />
      <QoButton press={0.98} handlers={view.onClickServer} />
      <Picture name="lamp" of="resources:Loading/texture/lamp" x={-248} bindSprite={view.serverLamp} />
      <Text bind={view.serverName} x={-200} align="left" size={32} bold />
      <Text bind={view.serverState} x={-52} align="left" size={24} />
      <node name="choose" bind={view.chooseHint}>
        <Text x={226} align="right" size={26} bold color={colors.brassLight}>
          选择服务器
        </Text>
        <Picture name="arrow" of="resources:Loading/texture/arrow" x={252} />
      </node>
    </node>
    <StartButton name="btnLogin" y={-455} click={view.onClickLogin} vibrates={false}>
      进入游戏
    </StartButton>

    <node name="notice" width={640} height={76} anchorY={0}>
      <QoWidget alignBottom bottom={36} isBottomSafeAreaAdapter />
      <Label bind={view.notice} fontSize={22} lineHeight={32} color={colors.mist} fit="wrap" align="center" />
      <QoButton handlers={view.onClickOpenUrl} />
    </node>
  </node>
);
