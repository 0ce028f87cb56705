/*
 * Lays out the result of a battle for both outcomes in one popup. It starts in the look of a
 * victory: the victor and the title are visible, while the fallen hero and the ways to grow
 * stronger are inactive until switched on. The view reaches the changing parts through binds, and
 * the confirm button closes the popup.
 */
import { Box, Sprite, TouchBlocker } from "#engine";
import { Drift, ViewType } from "#framework";
import { Divider, EmptyHint, KitSprite, List, MainButton, Picture, PopIn, piece, Text } from "#kit";
import { fields, picture } from "#prefab";
import { BattleResultView } from "#screens/battle/result/BattleResultView";

const view = fields(BattleResultView);

/** The panel's upper edge; code moves the lower one. */
const TOP = 220;
/**
 * Spread into the list and reused for the well, which is 12 larger to leave a rim of 6. Five
 * reward cells of 118 take 590 of the 592 in width.
 */
const LIST = { y: -70, width: 592, height: 268 };
/**
 * The first word serves both as node name and as the name of the sign; the second is the caption.
 */
const WAYS = [
  ["gem", "镶嵌宝石"],
  ["hero", "装备养成"],
  ["skills", "技能搭配"],
  ["relics", "圣物激活"],
];

/**
 * The panel is anchored at its upper edge, so a new height moves just the lower one: 220 - 500 =
 * -280 at first, where the confirm button sits. The embers are children of the victor and vanish
 * with him. The four ways are centred by (at - 1.5) * 146, which gives -219, -73, 73 and 219.
 */
export default (
  <node fill>
    <BattleResultView type={ViewType.POPUP} />
    <PopIn />
    <Picture bind={view.img_juese1} of="texture/victor" y={TOP + 222}>
      <node name="embers" width={620} height={400}>
        <Drift frame={picture("resources:Loading/texture/ember")} count={24} speed={50} sway={10} />
      </node>
    </Picture>
    <Picture bind={view.img_juese2} of="texture/fallen" y={TOP + 232} active={false} />
    <node name="panel" y={TOP}>
      <Box width={660} height={500} anchorY={1} bind={view.panel} />
      <Sprite frame={piece("panel")} mode="sliced" />
      <TouchBlocker />
    </node>
    <Picture name="banner" of="texture/banner" y={TOP} />
    <Text bind={view.resultLabel} y={TOP + 2} font="title" size={60} spacing={10} on="scenery">
      战斗胜利
    </Text>
    <Text bind={view.classLabel} y={TOP - 78} size={28} bold>
      第33关
    </Text>
    <Divider width={580} y={94}>
      获得奖励
    </Divider>
    <KitSprite of="well" name="well" y={LIST.y} width={LIST.width + 12} height={LIST.height + 12} />
    <List bind={view.scrollView} cell="ui:Battle/battleResultRewardItem" {...LIST} />
    <EmptyHint bind={view.emptyTip} icon="common:icon/sign/chest" y={LIST.y}>
      暂无奖励
    </EmptyHint>
    <node bind={view.img_bianqiangdi} y={-312} active={false}>
      <Divider width={580} y={74}>
        通过以下方式变强
      </Divider>
      {WAYS.map(([icon, caption], at) => (
        <Picture name={icon} of={`common:icon/sign/${icon}`} x={(at - 1.5) * 146} y={6}>
          <Text y={-62} bold>
            {caption}
          </Text>
        </Picture>
      ))}
    </node>
    <MainButton name="btnSure" bind={view.confirmButton} click={view.close} y={-279} width={290} height={100}>
      确认
    </MainButton>
  </node>
);
