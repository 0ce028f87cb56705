/*
 * Builds the page for merging gems: three slots on an altar, a row of buttons, and the bag of gems
 * below. Its parts hang from the top edge, and the constants stack them so that a change of the
 * altar's height moves the rest. The button that fills the slots and the one that merges share one
 * place, and the merge button starts inactive.
 */
import type { GameNode } from "#engine";
import { RedDotType } from "#framework";
import { Badge, Caption, colors, KitSprite, List, MainButton, Picture, SideButton, Text } from "#kit";
import { NoGems } from "#kit/gem";
import { type Bind, fields } from "#prefab";
import { GemCompositeView } from "#screens/gem/merge/GemCompositeView";

const view = fields(GemCompositeView);

/**
 * Equals the height of the cavern texture, so the picture is shown unstretched.
 */
const ALTAR = 420;
/**
 * Centres at 140 and -140 with a width of 256 leave 24 between the buttons. The left one must set
 * its x after the spread, or the shared value would win.
 */
const BUTTON = { x: 140, top: ALTAR, width: 256 };
/**
 * Leaves 98 for the row of buttons, so the bag starts at 518.
 */
const BAG_TOP = ALTAR + 98;

/**
 * The view gets the whole slot node. The node measures 132, the frame inside it 112.
 */
function Slot({ bind, x, y }: { bind: Bind<GameNode>; x: number; y: number }) {
  return (
    <node bind={bind} x={x} y={y} width={132} height={132}>
      <KitSprite of="slot" name="frame" width={112} height={112} />
      <Picture name="plus" of="ui:Gem/texture/plus" />
    </node>
  );
}

/**
 * The slots sit close to the corners of the seal's triangle; moving them means redrawing the seal.
 * The well comes before the list so that the gems lie on top of it.
 */
export default (
  <node fill>
    <GemCompositeView />
    <Picture name="altar" of="ui:Gem/texture/cavern" top={0} width={720} height={ALTAR}>
      <Picture name="seal" of="ui:Gem/texture/seal" y={2} />
      <Picture name="sign" of="common:icon/sign/gem" y={2} width={64} height={64} />
      <Slot bind={view.pos1} x={0} y={134} />
      <Slot bind={view.pos2} x={-124} y={-70} />
      <Slot bind={view.pos3} x={124} y={-70} />
      <Text name="hint" y={-186} size={22} color={colors.boneDim} on="scenery">
        3颗相同的宝石可合成1颗更高一级的宝石
      </Text>
    </Picture>
    <SideButton name="btnOneKeyComposite" click={view.onClickOneKeyComposite} {...BUTTON} x={-BUTTON.x}>
      <Caption on="steel">一键合成</Caption>
      <Badge ids={[RedDotType.Gem_Composite_OneKey]} />
    </SideButton>
    <MainButton bind={view.oneKeyPustBtn} click={view.onClickOneKeyPust} {...BUTTON}>
      <Caption>一键放入</Caption>
      <Badge ids={[RedDotType.Gem_Composite]} />
    </MainButton>
    <MainButton bind={view.compositeBtn} click={view.onClickComposite} {...BUTTON} active={false}>
      合成
    </MainButton>
    <KitSprite of="well" name="well" width={708} top={BAG_TOP} bottom={-16}>
      <NoGems bind={view.emptyTip} y={16} />
    </KitSprite>
    <List cell="common:prefab/gemItem" bind={view.bagList} width={660} height={390} top={BAG_TOP + 8} bottom={0} />
  </node>
);
