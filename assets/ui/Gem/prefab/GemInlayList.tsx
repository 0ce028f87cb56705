/*
 * Builds the overview of all equipment parts as a scroll of rows, each with the piece on the left
 * and its set effect and sockets on the right. The row inside the scroll is an inactive pattern
 * with its own component, which holds the row's parts and handles its clicks, while the view is
 * given the scroll. A cover with a lock lies over the right side of parts that are not open.
 */
import { Button } from "#engine";
import { Badge, colors, KitSprite, Picture, Press, Scroll, Text } from "#kit";
import { Sockets } from "#kit/gem";
import { fields } from "#prefab";
import { BareIcon } from "#screens/gem/inlay/BareIcon";
import { GemInlayListView } from "#screens/gem/inlay/overview/GemInlayListView";
import { GemPartRow } from "#screens/gem/inlay/overview/GemPartRow";

const view = fields(GemInlayListView);
/**
 * Everything bound inside the pattern row belongs to this component, not to the view.
 */
const row = fields(GemPartRow);

/** The right side of a row: the set-effect line over the sockets. */
const SIDE = { x: 63, width: 544 };
/**
 * Spans y 36 to 80, which leaves 4 above the equipment frame's top edge at -24 + 56 = 32.
 */
const LINE = { ...SIDE, y: 58, height: 44 };
/**
 * Shared by the equipment frame and the sockets so that they stand on one line.
 */
const SOCKETS_Y = -24;

/**
 * The hint for no gems and the effect text begin at the same x: 63 - 272 + 16 = -193 in the row,
 * and 16 - 272 = -256 inside a well centred at 63. The effect well comes later and covers the hint
 * when shown. The lock must stay after the sockets to lie over them, and it has its own click
 * handler. A padding of 12 on both sides leaves 720 - 24 = 696, the row's width.
 */
export default (
  <node fill>
    <GemInlayListView />
    <Scroll bind={view.scroll} width={720} height={916} padding={12} top={0} bottom={0}>
      <KitSprite of="plate" name="part" width={696} height={188} active={false}>
        <GemPartRow />
        <node name="equipInfo" x={-278} width={124} height={172}>
          <Press click={row.onClickPart} />
          <Text name="label" bind={row.posName} y={60} font="title" size={30} spacing={2} color={colors.brassLight} />
          <KitSprite of="slot" name="frame" y={SOCKETS_Y} width={112} height={112} />
          <node name="icon" y={SOCKETS_Y}>
            <BareIcon bind={row.equipIcon} />
          </node>
        </node>
        <Text name="noGems" x={SIDE.x - SIDE.width / 2 + 16} y={LINE.y} align="left" size={22} color={colors.mist}>
          未镶嵌宝石
        </Text>
        <KitSprite of="well" bind={row.attrInfo} {...LINE}>
          <Press click={row.onClickPart} />
          <Text
            name="Label"
            bind={row.attrLabel}
            x={16 - SIDE.width / 2}
            width={SIDE.width - 28}
            height={32}
            align="left"
            size={22}
            bold
            color={colors.good}
          />
        </KitSprite>
        <Sockets bind={row.posInfo} x={SIDE.x} y={SOCKETS_Y} gap={6} />
        <node bind={row.lock} x={SIDE.x} width={SIDE.width + 8} height={168}>
          <Button handlers={row.onClickLock} press={1} />
          <KitSprite of="well" name="cover" width={SIDE.width + 8} height={168} />
          <Picture name="sign" of="common:texture/icon_suoding" y={26} />
          <Text name="Label" bind={row.lockLabel} y={-32} size={26} bold color={colors.boneDim} />
        </node>
        <Badge bind={row.redPoint} x={-226} y={28} />
      </KitSprite>
    </Scroll>
  </node>
);
