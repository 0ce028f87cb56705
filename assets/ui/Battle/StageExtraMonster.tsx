/*
 * Lays out the popup that announces an extra monster and offers to leave or to fight. The window
 * gets no close handler, so the answer goes through the two buttons to the view.
 */
import { ViewType } from "#framework";
import { colors, MainButton, Picture, PopIn, SideButton, Text, Window } from "#kit";
import { fields } from "#prefab";
import { StageExtraMonsterView } from "#screens/battle/extraMonster/StageExtraMonsterView";

const view = fields(StageExtraMonsterView);

/**
 * The monster is drawn before the window, which hides its lowest part: 400 * 1.2 puts its foot at
 * 196 - 240 = -44, and the window begins at -180 + 165 = -15.
 */
export default (
  <node fill>
    <StageExtraMonsterView type={ViewType.POPUP} />
    <PopIn />
    <Picture name="monster" of="texture/chaser" y={196} scale={1.2} />
    <Window y={-180} width={620} height={330} />
    <Text name="title" y={-92} font="title" size={44} spacing={2} color={colors.brassLight}>
      高阶天使即将到来！
    </Text>
    <Text name="tip" y={-160} size={28}>
      成功击败必定掉落暗金级装备
    </Text>
    <SideButton name="btnExit" x={-140} y={-260} width={240} click={view.onClickExit}>
      溜了
    </SideButton>
    <MainButton name="btnSure" x={140} y={-260} width={240} click={view.onClickSure} vibrates>
      对决
    </MainButton>
  </node>
);
