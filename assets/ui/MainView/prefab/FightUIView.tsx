/*
 * Lays out the lobby's fight page: the hall as a backdrop, two columns of entries, stage rewards
 * at the top, and growth, start and auto-battle controls at the bottom. The page itself ends at
 * the header and the tab bar, so backdrop and shade use negative insets to reach behind them. The
 * parts are plain functions that return nodes and keep no state; bound nodes and click handlers
 * all lead to FightUIView. Places in the hall are given in the picture's coordinates and
 * converted.
 */
import { FLAME_ANCHOR } from "#art/flame";
import { ClipPlayer, Sprite, StackLayout } from "#engine";
import { Drift } from "#framework";
import { Badge, Bar, Caption, Entry, KitSprite, Picture, Press, SideButton, StartButton, Switch, Text } from "#kit";
import { asset, fields, picture } from "#prefab";
import { FightUIView } from "#screens/lobby/fight/FightUIView";

const view = fields(FightUIView);

/** Header and tab bar, which this page lies between and its backdrop behind. */
const [ABOVE, BELOW] = [132, 140];
const sign = (name: string) => `common:icon/sign/${name}`;

/** A place in the picture of the hall, y downwards from where the screen begins when it is 1280 high. */
const inHall = (x: number, y: number) => ({ x: x - 360, y: 1280 - y });

/**
 * The same scale as the flames in the hall picture are meant for. Offsets inside the scaled node
 * shrink with it, so the second flame's distance is divided by it: 428 / 0.8 = 535 inside gives
 * 428 outside, from 146 to 574.
 */
const FLAME = 0.8;

/**
 * The place is the centre of the area, counted from the middle of the hall's lower edge as the
 * conversion above returns it.
 */
interface EmbersProps {
  at: { x: number; y: number };
  width: number;
  height: number;
  count: number;
}

/**
 * One area of drifting sparks. Speed and sway are fixed here so that the areas in the hall move
 * alike and differ just in size and number.
 */
function Embers({ at, width, height, count }: EmbersProps) {
  return (
    <node name="embers" {...at} width={width} height={height}>
      <Drift frame={picture("resources:Loading/texture/ember")} count={count} speed={44} sway={8} />
    </node>
  );
}

/** Stands on the lower edge of the screen, however tall that is. */
function Hall() {
  // The negative inset drops the hall 140 below the page, behind the tab bar. A brazier's foot is
  // at y 826 and its flame 62 higher, at 764, which converts to x -214 and y 516 above the lower
  // edge. The child must keep the name "right", because the flame clip's second track addresses it
  // by that name.
  return (
    <node name="hall" width={720} height={1680} anchorY={0} bottom={-BELOW}>
      <node name="bg_zhujiemianchangjing" width={720} height={1680} anchorY={0}>
        <Sprite />
      </node>
      <Embers at={inHall(360, 540)} width={520} height={560} count={18} />
      <Embers at={inHall(158, 570)} width={150} height={420} count={10} />
      <Embers at={inHall(562, 570)} width={150} height={420} count={10} />
      <node name="houyan_00000" {...inHall(146, 764)} scale={FLAME} {...FLAME_ANCHOR} active={false}>
        <Sprite frame={picture("ui:MainView/texture/flame_0")} sizeFrom="frame" />
        <ClipPlayer />
        <Picture name="right" of="ui:MainView/texture/flame_3" x={428 / FLAME} {...FLAME_ANCHOR} />
      </node>
      <node bind={view.role} {...inHall(366, 838)} scale={0.688} />
    </node>
  );
}

/**
 * Used with both signs for the two columns. At 88 wide they span 252 to 340 from the middle,
 * inside the half width of 360.
 */
const COLUMN = { x: 296, y: 106 };
/**
 * Items are 124 wide, so 12 stays free between neighbours.
 */
const ITEM_GAP = 136;

/**
 * One chest of the row. Subtracting 1.5 centres four items on the middle: 0 to 3 give -204, -68,
 * 68 and 204; another number of items needs another offset. The three plates for its states lie on
 * the same spot, with only the first active at the start, and the item itself starts inactive.
 */
function StageReward({ at }: { at: number }) {
  return (
    <node name="item" x={(at - 1.5) * ITEM_GAP} width={124} height={124} active={false}>
      <Press />
      <KitSprite of="quality-1" name="got" y={14} width={96} height={96}>
        <Picture name="icon" of={sign("done")} width={56} height={56} />
      </KitSprite>
      <KitSprite of="quality-5" name="canGet" y={14} width={96} height={96} active={false}>
        <ClipPlayer defaultClip={asset("common:animation/badgeHop", "clip")} playOnLoad />
        <Picture name="dot" of={sign("chestOpen")} width={56} height={56} />
      </KitSprite>
      <KitSprite of="quality-3" name="unLock" y={14} width={96} height={96} active={false}>
        <Picture name="icon" of={sign("chest")} width={56} height={56} />
      </KitSprite>
      <Picture name="tag" of="texture/tag" sliced y={-48} width={130} height={32} />
      <Text name="Label" y={-48} width={122} height={30} size={22} bold>
        通过第1关
      </Text>
    </node>
  );
}

/**
 * The row of four chests with a single badge at the upper right of the first, at x -204 + 42 =
 * -162. Below it hangs a preview, inactive at first, whose anchor is its top edge so that it
 * extends downwards. The plate in it resizes with the rewards laid out inside.
 */
function StageRewards() {
  return (
    <node name="mainStageReward" y={65} width={560} height={124}>
      <node name="Node" width={560} height={124}>
        {[0, 1, 2, 3].map((at) => (
          <StageReward at={at} />
        ))}
      </node>
      <Badge ids={[3005]} x={-1.5 * ITEM_GAP + 42} y={56} />
      <Picture of="texture/pointer" name="rewardNode" y={-72} anchorY={1} active={false}>
        <KitSprite of="plate" name="Node" y={-22} width={136} height={136} anchorY={1}>
          <StackLayout direction="row" gapX={8} padding={12} resize />
          <node name="reward" width={112} height={112} active={false} />
        </KitSprite>
      </Picture>
    </node>
  );
}

/**
 * One plate for both sides, mirrored by the sign of x. Each spans 8 to 346 from the middle, which
 * leaves 16 between the two.
 */
const PLATE = { x: 177, y: 89, width: 338, height: 84 };

/** Experience, or the button that spends it. */
function Level() {
  // The experience bar and the upgrade button share one place, x 32 - 177 = -145, and the button
  // starts inactive. Showing one means hiding the other, or they overlap.
  return (
    <>
      <KitSprite of="plate" name="levelPlate" {...PLATE} x={-PLATE.x}>
        <Picture name="icon" of={sign("level")} x={-134} width={56} height={56} />
      </KitSprite>
      <node bind={view.expNode} x={32 - PLATE.x} y={PLATE.y} width={250} height={72}>
        <Text x={-122} y={16} align="left" bold>
          经验
        </Text>
        <Bar of="exp" y={-18} width={250} height={30} bind={view.expBar}>
          <Text bind={view.expValue} width={232} height={28} font="count" size={22} on="steel">
            0/0
          </Text>
        </Bar>
      </node>
      <SideButton
        bind={view.upLvBtn}
        click={view.onClickUpLv}
        x={32 - PLATE.x}
        y={PLATE.y}
        width={254}
        height={76}
        active={false}
      >
        <Caption on="steel" size={32} spacing={8}>
          升级
        </Caption>
        <Badge ids={[3001]} />
      </SideButton>
    </>
  );
}

/**
 * The right-hand counterpart of the level plate, but here bar and button are shown side by side.
 * The bar spans x 77 to 231 and the button 235 to 337, so just 4 lies between them and widening
 * either one makes them touch.
 */
function Sacrifice() {
  return (
    <>
      <KitSprite of="plate" name="sacrificePlate" {...PLATE}>
        <Picture name="icon" of={sign("essence")} x={-134} width={56} height={56} />
        <Text x={-94} y={16} align="left" bold>
          精华
        </Text>
      </KitSprite>
      <Bar of="soul" x={PLATE.x - 23} y={PLATE.y - 18} width={154} height={30} bind={view.resBar}>
        <Text bind={view.resValue} width={136} height={28} font="count" size={22} on="steel">
          0/0
        </Text>
      </Bar>
      <SideButton
        bind={view.sacrificeBtn}
        click={view.onClickSacrifice}
        x={PLATE.x + 109}
        y={PLATE.y}
        width={102}
        height={72}
      >
        <Caption on="steel" size={28}>
          献祭
        </Caption>
        <Badge ids={[3002]} />
      </SideButton>
    </>
  );
}

/**
 * Insets count from the page, not the screen. The shade starts 332 above the page's top and is 360
 * high, so it runs behind the header and 28 into the page; the settings entry at 6 - 132 = -126
 * likewise stands in the header's area. Entries in the side columns have no position of their own,
 * since the stack layout places them.
 */
export default (
  <node fill>
    <FightUIView />
    <Hall />
    <Picture name="shade" of="texture/shade" top={-ABOVE - 200} width={720} height={360} />
    <node name="LeftNode" x={-COLUMN.x} y={COLUMN.y} width={88} height={512}>
      <StackLayout gapY={36} />
      <Entry
        name="btnSevenDaySign"
        bind={view.sevenDaySignBtn}
        icon={sign("sevenDaySign")}
        click={view.onClickSenvenDaySign}
        badge={[7000]}
      >
        七日签到
      </Entry>
      <Entry
        name="btnBattlePass"
        bind={view.battlePassBtn}
        icon={sign("battlePass")}
        click={view.onClickBattlePass}
        badge={[8000]}
      >
        战令
      </Entry>
      <Entry bind={view.btnLuckyRoulette} icon={sign("roulette")} click={view.onClickLuckyRoulette} badge={[3006]}>
        转盘
      </Entry>
      <Entry bind={view.btnFirstAd} icon={sign("gift")} click={view.onClickFirstAd}>
        冲刺礼包
      </Entry>
    </node>
    <node name="RightNode" x={COLUMN.x} y={COLUMN.y} width={88} height={512}>
      <StackLayout gapY={36} />
      <Entry bind={view.btnMail} icon={sign("mail")} click={view.onClickMail} badge={[3007]}>
        邮件
      </Entry>
      <Entry bind={view.btnPersonalRank} icon={sign("rank")} click={view.onClickPersonalRank} badge={[3003, 3004]}>
        个人排行榜
      </Entry>
      <Entry bind={view.btnArena} icon={sign("arena")} click={view.onClickArena} badge={[3200, 3300]}>
        巅峰殿堂
      </Entry>
      <Entry bind={view.btnDayGift} icon={sign("dayGift")} click={view.onClickDaygift} badge={[3105]}>
        经典再续
      </Entry>
    </node>
    <node bind={view.topNode} width={500} height={260} top={0}>
      <StageRewards />
    </node>
    <Entry name="btnSetting" x={308} top={6 - ABOVE} icon={sign("setting")} click={view.onClickSetting}>
      设置
    </Entry>
    <Entry bind={view.btnTTSlider} x={-192} top={164} icon={sign("welfare")} click={view.onClickTTSlider}>
      限时福利
    </Entry>
    <node name="BottomNode" width={720} height={280} bottom={0}>
      <Level />
      <Sacrifice />
      <StartButton bind={view.btnStart} y={-35} click={view.onClickStartFight}>
        <Caption size={50} spacing={6} y={12}>
          开始战斗
        </Caption>
        <Text bind={view.stageIdValue} y={-31} size={26} bold on="ember">
          第一关
        </Text>
      </StartButton>
      <Entry
        name="btnFuBen"
        bind={view.dungeonBtn}
        x={-290}
        y={-28}
        icon={sign("dungeon")}
        click={view.onClickDung}
        badge={[6000]}
      >
        副本
      </Entry>
      <Switch bind={view.autoBatle} x={290} y={-28} change={view.onToggleChange}>
        <Text y={-58} size={24} bold on="scenery">
          自动战斗
        </Text>
      </Switch>
    </node>
  </node>
);
