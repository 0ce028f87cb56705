/*
 * Builds the console popup: one field for a command, one for its arguments, a list of examples and
 * a send button. The examples are plain text for reading and have no click handler. Both fields
 * are bound to the view, whose send handler is tied to the button.
 */
import { TouchBlocker } from "#engine";
import { ViewType } from "#framework";
import { CloseButton, colors, MainButton, PopIn, Text, TextInput, Window } from "#kit";
import { fields } from "#prefab";
import { GMView } from "#screens/settings/console/GMView";

const view = fields(GMView);

/**
 * Each entry holds the command, its arguments and the effect shown to the user. The last one is a
 * full day: 24 * 60 * 60 * 1000 = 86400000 milliseconds.
 */
const EXAMPLES = [
  ["give", "2,1000", "发放物品"],
  ["set", "stage,20", "设置关卡、等级"],
  ["mail", "标题,正文,2,100", "发送邮件"],
  ["guide", "2", "开始引导"],
  ["clock", "86400000", "快进（毫秒）"],
];

/**
 * Example rows go down by 40 from y 22, so the fifth lies at 22 - 160 = -138; further ones come
 * closer to the send button at -236.
 */
export default (
  <node fill>
    <GMView type={ViewType.POPUP} />
    <TouchBlocker />
    <PopIn />
    <Window height={660} title="控制台" />
    <CloseButton name="CloseBtn" x={306} y={306} click={view.close} />
    <TextInput bind={view.codeEditBox} y={208} width={580} placeholder="命令" />
    <TextInput bind={view.argEditBox} y={108} width={580} placeholder="参数，用英文逗号分隔" />
    {EXAMPLES.map(([code, args, effect], row) => (
      <node name={code} y={22 - 40 * row}>
        <Text x={-266} align="left" bold color={colors.brassLight}>
          {code}
        </Text>
        <Text x={-160} align="left">
          {args}
        </Text>
        <Text x={266} align="right" color={colors.boneDim}>
          {effect}
        </Text>
      </node>
    ))}
    <MainButton name="SendBtn" y={-236} width={260} click={view.onClickSend}>
      发送
    </MainButton>
  </node>
);
