/*
 * Builds the guide overlay: a full-size mask node, a marker with a looping pulse, a panel of text,
 * a pointing finger and a skip button. The nodes are bound to fields of GuideView, so that
 * component decides where they stand and what they say.
 */
import { ClipPlayer, Sprite } from "#engine";
import { QoWidget, ViewType } from "#framework";
import { Caption, KitSprite, Picture, SideButton, Text } from "#kit";
import { asset, fields, picture } from "#prefab";
import { GuideView } from "#screens/guide/GuideView";

const view = fields(GuideView);
/**
 * The clip scales the marker from 0.5 to 1.25 and takes its opacity from 255 down to 0, which is
 * why the node below starts with an opacity.
 */
const marker = asset("marker", "clip");

/**
 * The finger's anchor is the tip as drawn: 0.08 and 0.76 of 96 are about 8 from the left and 73
 * up. Placing the node therefore places the tip; a redrawn finger needs new anchors here.
 */
export default (
  <node fill>
    <GuideView type={ViewType.GUIDE} />
    <node bind={view.guideMask} fill />
    <node bind={view.guideAni} width={120} height={120} opacity={255}>
      <Sprite frame={picture("texture/marker")} />
      <ClipPlayer clips={[marker]} defaultClip={marker} />
    </node>
    <KitSprite of="panel" bind={view.bg} y={180} width={480} height={150}>
      <Text bind={view.descLabel} size={26} lineHeight={40} bold>
        点击装备查看详情
      </Text>
    </KitSprite>
    <Picture bind={view.finger} of="texture/finger" anchorX={0.08} anchorY={0.76} />
    <SideButton bind={view.btnJump} click={view.onBtnJump} width={104} height={64}>
      <QoWidget alignRight alignTop right={8} top={20} isTopMenuButtonAdapter />
      <Caption on="steel" size={28}>
        跳过
      </Caption>
    </SideButton>
  </node>
);
