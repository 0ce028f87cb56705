/*
 * Builds the popup that reports newly activated gem effects, one row for each, under a gem sign
 * with rays. The row in the content node is an inactive pattern with named parts. The confirm
 * button closes the popup; the window itself is given no close handler.
 */
import { Sprite, StackLayout } from "#engine";
import { ViewType } from "#framework";
import { colors, MainButton, Picture, PopIn, piece, Text, Window } from "#kit";
import { fields } from "#prefab";
import { GemAttrActView } from "#screens/gem/inlay/activation/GemAttrActView";

const view = fields(GemAttrActView);

/** With all five effects of a part; code makes the window as high as it has to be. */
const ROWS = { y: 24, width: 540, height: 5 * 64 + 4 * 8 };
/**
 * Five rows with their gaps take 5 * 64 + 4 * 8 = 352, and 224 more for title and button make 576.
 */
const HEIGHT = ROWS.height + 224;

/**
 * Head and button are placed from the window's edges, here y 288 and -288 + 76 = -212, so a change
 * of height has to move them too. The head comes before the window, which therefore covers the
 * lower part of the rays.
 */
export default (
  <node fill>
    <GemAttrActView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <node name="head" y={HEIGHT / 2}>
      <Picture name="rays" of="common:texture/rays" y={80} scale={1.6} />
      <Picture name="sign" of="common:icon/sign/gem" y={88} width={120} height={120} />
    </node>
    <Window width={620} height={HEIGHT} title="属性激活" />
    <node bind={view.content} {...ROWS}>
      <StackLayout gapY={8} />
      <node name="item" width={ROWS.width} height={64} active={false}>
        <Sprite frame={piece("well")} mode="sliced" />
        <Picture name="done" of="common:icon/sign/done" x={-234} width={36} height={36} />
        <Text name="value" x={-204} width={456} height={38} align="left" size={28} bold color={colors.good} />
      </node>
    </node>
    <MainButton name="compositeBtn" click={view.close} y={-HEIGHT / 2 + 76} width={280}>
      确认
    </MainButton>
  </node>
);
