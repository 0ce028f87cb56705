/*
 * Lays out the page for raising a slot's level: the rune board above, and the tip, rate, cost and
 * button below it. RuneStrengthenView sits on the root node and gets its nodes through the `bind`
 * entries, while a press on the button calls its `onClickStrengthen`. Board and lower block share
 * the fixed-height page, so they keep their distance from each other on a screen of any height.
 */
import { colors, KitSprite, MainButton, Picture, Rich, Text } from "#kit";
import { fields } from "#prefab";
import { RuneStrengthenView } from "#screens/rune/strengthen/RuneStrengthenView";
import { BOARD_HEIGHT, RuneBoard } from "../../kit/runes";

const view = fields(RuneStrengthenView);

/** That of the page on the lowest screen; on a taller one it stands in the middle. */
const HEIGHT = 836;

/**
 * The lower block runs from BOARD_HEIGHT to 24 above the page's foot, so a change to either height
 * moves it.
 */
export default (
  <node fill>
    <RuneStrengthenView />
    <node name="page" width={720} height={HEIGHT}>
      <RuneBoard bind={view.slotNode}>
        <Text name="caption" y={44} color={colors.boneDim}>
          孔位等级
        </Text>
        <Text bind={view.lv} y={-14} font="count" size={76} color={colors.brassLight} on="scenery" />
      </RuneBoard>
      <node name="below" width={720} top={BOARD_HEIGHT} bottom={24}>
        <KitSprite of="plate" name="plate" y={94} width={660} height={140} />
        <Text bind={view.upTip} y={122} width={620} height={42} size={30} bold />
        <Text bind={view.rate} y={66} size={28} bold color={colors.good} />
        <KitSprite of="pill" name="costNode" y={-18} width={300}>
          <Picture name="icon" of="common:icon/item/item_110009" x={-138} width={60} height={60} />
          <Rich bind={view.costValue} x={14} font="count" size={30} />
        </KitSprite>
        <MainButton name="btnStrengthen" click={view.onClickStrengthen} vibrates y={-114} width={320} height={104}>
          强化
        </MainButton>
      </node>
    </node>
  </node>
);
