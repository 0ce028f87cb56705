/*
 * Lays out the bag page from top to bottom: the hero on a stage between six worn slots, a plate
 * with three attribute totals, and the storehouse list. BagView is mounted on the root and fills
 * the bound labels, slots and list, while taps on the buttons and the plate go to its methods. The
 * blocks are placed by fixed distances from the top, so a change in height of one has to be
 * carried on to those below it.
 */
import type { Label } from "#engine";
import { RedDotType } from "#framework";
import { Badge, Caption, colors, Entry, KitSprite, List, MainButton, Picture, Press, SideButton, Text } from "#kit";
import { EquipCell, HeroStage } from "#kit/hero";
import { type Bind, fields } from "#prefab";
import { BagView } from "#screens/hero/bag/BagView";

const view = fields(BagView);

/** Positions 1 to 3 go down the left side, 4 to 6 down the right. */
function WornSlot({ at }: { at: number }) {
  // The index counts from 0 but node names and hint images count from 1. For example, at = 4 gives
  // pos5 with image slot_5, x = 288 on the right, and y = 130 - 1 * 122 = 8, the middle of its
  // column. The bind uses the raw index, so view.slots keeps the same order.
  return (
    <EquipCell
      name={`pos${at + 1}`}
      bind={view.slots[at]}
      x={at < 3 ? -288 : 288}
      y={130 - (at % 3) * 122}
      scale={1.06}
    >
      <Picture name="hint" of={`ui:Role/texture/slot_${at + 1}`} />
    </EquipCell>
  );
}

/**
 * The sign serves as node name and as image name under common:icon/sign, so it has to match an
 * existing picture there. The 0 is shown until the bound label is written.
 */
function Total({ sign, caption, bind, x }: { sign: string; caption: string; bind: Bind<Label>; x: number }) {
  return (
    <node name={sign} x={x}>
      <Picture name="icon" of={`common:icon/sign/${sign}`} width={52} height={52} />
      <Text x={32} y={17} align="left" size={22} color={colors.boneDim}>
        {caption}
      </Text>
      <Text bind={bind} x={32} y={-14} width={150} height={40} align="left" font="count" size={32}>
        0
      </Text>
    </node>
  );
}

/**
 * The attribute plate spans 386 to 470 and the storehouse starts at 474. The skin button lies
 * outside the "mid" node but uses the same 474, which keeps it level with the heading; move both
 * together. The well has bottom -16, so its lower border runs past the page's edge while the list
 * itself ends on it. The share entry starts inactive and appears when the code turns it on.
 */
export default (
  <node fill>
    <BagView />
    <HeroStage role={view.role} top={0}>
      {[0, 1, 2, 3, 4, 5].map((at) => (
        <WornSlot at={at} />
      ))}
      <KitSprite of="pill" name="power" y={-166} width={216} height={44}>
        <Picture name="icon" of="common:icon/sign/power" x={-80} width={32} height={32} />
        <Text bind={view.fightPower} x={16} width={150} height={36} font="count" size={30} color={colors.brassLight}>
          0
        </Text>
      </KitSprite>
      <Entry
        bind={view.btnTapTapShare}
        icon="common:icon/sign/share"
        click={view.onClickTapTapShare}
        x={176}
        y={144}
        active={false}
      >
        分享
      </Entry>
    </HeroStage>
    <KitSprite of="plate" name="btnAttr" top={386} width={700} height={84}>
      <Press click={view.onClickAttr} />
      <Total sign="attack" caption="攻击力:" bind={view.attr1} x={-308} />
      <Total sign="defence" caption="防御力:" bind={view.attr2} x={-96} />
      <Total sign="life" caption="生命值：" bind={view.attr3} x={116} />
      <Picture name="more" of="ui:Role/texture/chevron" x={320} />
    </KitSprite>
    <SideButton name="btnSkin" click={view.onClickSkin} x={62} top={474} width={160}>
      <Caption on="steel">幻化</Caption>
      <Badge ids={[RedDotType.Skin]} />
    </SideButton>
    <node name="mid" fill top={474}>
      <node name="heading" top={0} width={680} height={88}>
        <Text name="btnHouse" x={-340} align="left" font="title" size={32} spacing={2} color={colors.brassLight}>
          仓库
        </Text>
        <Text x={-252} y={-2} align="left" bold color={colors.boneDim}>
          物品：
        </Text>
        <Text bind={view.bagNum} x={-182} y={-2} align="left" font="count" size={30}>
          0
        </Text>
      </node>
      <MainButton name="btnBreak" click={view.onClickBreak} right={10} top={0} width={200}>
        一键分解
      </MainButton>
      <KitSprite of="well" name="well" width={708} top={92} bottom={-16} />
      <List
        name="bagList"
        cell="ui:Role/prefab/bagItem"
        bind={view.scrollView}
        width={696}
        height={342}
        top={100}
        bottom={0}
      />
    </node>
  </node>
);
