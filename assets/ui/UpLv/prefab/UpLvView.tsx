/*
 * Lays out a level-up popup: a heading, the level, and two columns that each show grants above a
 * button. Bindings tie the nodes to the fields and handlers of the view, which is mounted on the
 * root. Alternatives share a place and one of them starts inactive: the two headings, and the
 * advert and share buttons of the right column.
 */
import type { GameNode } from "#engine";
import { StackLayout } from "#engine";
import { ViewType } from "#framework";
import { Caption, colors, GoldButton, KitSprite, MainButton, Picture, PopIn, Text, Window } from "#kit";
import { type Bind, fields } from "#prefab";
import { UpLvItem } from "#screens/lobby/growth/UpLvItem";
import { UpLvView } from "#screens/lobby/growth/UpLvView";

const view = fields(UpLvView);
/**
 * These belong to the component on each row, not to the popup, so both columns can bind them
 * without a clash.
 */
const item = fields(UpLvItem);

/**
 * Used as -x and x from the middle. Each column spans 8 to 288 on its side, which leaves a gap of
 * 16 between the two.
 */
const COLUMN = { x: 148, width: 280 };
const ROW = 62;

/** What one of the two steps grants, above its button. */
function Grants({ bind, x }: { bind: Bind<GameNode>; x: number }) {
  // With anchorY at 1, y is the top edge and the rows hang down from 142. Each further row starts
  // 70 lower: 62 of height and a gap of 8.
  return (
    <node bind={bind} x={x} y={142} width={COLUMN.width} height={3 * ROW} anchorY={1}>
      <StackLayout gapY={8} />
      <node name="item" width={COLUMN.width} height={ROW}>
        <UpLvItem />
        <KitSprite of="well" bind={item.bg1} width={COLUMN.width} height={ROW} />
        <KitSprite of="plate" bind={item.bg2} width={COLUMN.width} height={ROW} active={false} />
        <Picture bindSprite={item.icon} name="icon" x={-108} width={44} height={44} />
        <Text bind={item.value} x={-78} width={206} height={34} align="left" size={26} bold>
          攻击力+4
        </Text>
      </node>
    </node>
  );
}

/**
 * The level stands outside both headings, level with their signs: 276 - 114 = 162. It starts at
 * -6, just right of the first sign, which ends at -20. The second sign is centred and reaches from
 * -64 to 64, so it would overlap the level if both were shown.
 */
export default (
  <node fill>
    <UpLvView type={ViewType.POPUP} maskClickable={false} />
    <PopIn />
    <Window height={548} title="" titleWidth={430} close={view.onClickClose} />
    <node bind={view.upLvNode} y={276}>
      <Text name="words" font="title" size={42} spacing={4} on="ember">
        等级提升！
      </Text>
      <Picture name="sign" of="common:icon/sign/level" x={-76} y={-114} width={112} height={112} />
    </node>
    <node bind={view.sacrificeUpNode} y={276} active={false}>
      <Text name="words" font="title" size={42} spacing={4} on="ember">
        献祭祝福！
      </Text>
      <Picture name="sign" of="common:icon/sign/essence" y={-114} width={128} height={128} />
    </node>
    <Text bind={view.lv} x={-6} y={162} align="left" font="title" size={64} color={colors.brassLight} on="scenery">
      2级
    </Text>
    <node name="middle" y={-46} width={600} height={400}>
      <Grants bind={view.attr1} x={-COLUMN.x} />
      <Grants bind={view.attr2} x={COLUMN.x} />
      <MainButton name="defualtBtn" click={view.onClickDefualtBtn} vibrates x={-COLUMN.x} y={-82} width={260}>
        <Caption bind={view.btnLabel1}>升级</Caption>
      </MainButton>
      <GoldButton bind={view.ADBtn} click={view.onClickADBtn} vibrates x={COLUMN.x} y={-82} width={260}>
        <Picture name="advert" of="common:texture/icon_guanggao" x={-86} width={42} height={42} />
        <Caption on="gold" x={20} bind={view.btnLabel2}>
          觉醒升级
        </Caption>
      </GoldButton>
      <GoldButton bind={view.ShareBtn} click={view.onClickShareBtn} x={COLUMN.x} y={-82} width={260} active={false}>
        <Caption on="gold" bind={view.btnLabel3}>
          觉醒升级
        </Caption>
      </GoldButton>
      <Text bind={view.timeLabel} x={COLUMN.x} y={-148} size={22} color={colors.boneDim}>
        今日剩余次数：3
      </Text>
    </node>
  </node>
);
