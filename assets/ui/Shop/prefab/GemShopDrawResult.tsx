/*
 * Lays out the popup that shows what a draw has won, as a scrolling list on a panel. Head, ribbon
 * and button are placed from the panel's middle and height, so they sit on its edges at the
 * starting size. GemShopDrawResultView holds the rays and the list and closes through
 * `onClickClose`.
 */
import { Box, Sprite, TouchBlocker } from "#engine";
import { Drift, ViewType } from "#framework";
import { KitSprite, List, MainButton, Picture, PopIn, piece, Text } from "#kit";
import { fields, picture } from "#prefab";
import { GemShopDrawResultView } from "#screens/rewards/GemShopDrawResultView";

const view = fields(GemShopDrawResultView);

/** With two rows of rewards; code makes it as high as it has to be. */
const [Y, HEIGHT] = [-40, 404];

/**
 * The panel runs from 162 down to -242, where ribbon and button are centred. The head comes before
 * the panel, which covers its lower part, and the ribbon comes after it to lie on top.
 */
export default (
  <node fill>
    <GemShopDrawResultView type={ViewType.POPUP} />
    <PopIn />
    <node name="head" y={Y + HEIGHT / 2}>
      <Picture bind={view.rays} of="common:texture/rays" y={100} scale={2.25} />
      <node name="embers" y={160} width={620} height={420}>
        <Drift frame={picture("resources:Loading/texture/ember")} count={28} speed={50} sway={10} />
      </node>
      <KitSprite of="emblem" name="emblem" y={94} width={148} height={148} />
    </node>
    <node name="panel" y={Y}>
      <Box width={640} height={HEIGHT} />
      <Sprite frame={piece("panel")} mode="sliced" />
      <TouchBlocker />
    </node>
    <node name="ribbon" y={Y + HEIGHT / 2}>
      <KitSprite of="title" name="plate" width={470} height={96} />
      <Text name="title" y={2} font="title" size={42} spacing={6} on="ember">
        恭喜获得
      </Text>
    </node>
    <List name="bagList" cell="common:prefab/rewardItem" y={Y} width={560} height={264} bind={view.scrollView} />
    <MainButton name="MediumBtn" click={view.onClickClose} y={Y - HEIGHT / 2} width={290} height={100}>
      确认
    </MainButton>
  </node>
);
