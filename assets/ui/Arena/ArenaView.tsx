/*
 * Lays out the arena screen: the podium with three fighters, the ranking below it, the player's
 * own row, and the footer. These stand in the safe area, while the header hangs in a node of its
 * own that keeps clear of the menu button. Clicks go to the screen's view, except the challenge
 * buttons on the podium, which go to the component of their own place. Heights are counted down
 * from the upper edge, so hall, podium and ranking stay in step through FOOT and RANKING.
 */
import { TouchBlocker } from "#engine";
import { Drift, QoWidget, RedDotType } from "#framework";
import { AdvertButton, colors, Entry, KitSprite, List, MainButton, Picture, SideButton, Text } from "#kit";
import { type Bind, fields, picture } from "#prefab";
import { ArenaPodiumPlace } from "#screens/arena/ladder/ArenaPodiumPlace";
import { ArenaView } from "#screens/arena/ladder/ArenaView";

const view = fields(ArenaView);
/**
 * One set of handles serves the three podium places, since Place mounts an ArenaPodiumPlace of its
 * own each time.
 */
const place = fields(ArenaPodiumPlace);

const sign = (name: string) => `common:icon/sign/${name}`;

/** From the upper edge of the screen: the foot of the podium, and where the ranking begins. */
const FOOT = 612;
/**
 * Also the height of the hall node. On a safe area 1280 high, 1280 - 644 - 132 for the footer
 * leaves the 504 of the ranking.
 */
const RANKING = 644;
const FIGURE_SCALE = 0.335;
/** The places of the columns, as in `arenaRankItem`. */
const COLUMN = { rank: -280, name: -222, fight: 78 };

interface PlaceProps {
  bind: Bind<ArenaPodiumPlace>;
  /**
   * Its sign also decides which way the figure looks.
   */
  x: number;
  /** The height of its step. */
  step: number;
}

/**
 * One fighter on the podium, hidden at first. The node stands on the foot line, so heights inside
 * it count up from there: with a step of 190 the feet are at 190, the power at 425 and the name at
 * 455. A place right of the middle gets a negative scaleX to turn its figure inwards; the texts
 * are siblings of the figure and are not mirrored. The first place, at x 0, keeps the plain
 * direction.
 */
function Place({ bind, x, step }: PlaceProps) {
  return (
    <node x={x} y={-FOOT} active={false}>
      <ArenaPodiumPlace bind={bind} />
      <node bind={place.role} y={step} scaleX={x > 0 ? -FIGURE_SCALE : FIGURE_SCALE} scaleY={FIGURE_SCALE} />
      <Picture name="tag" of="texture/nameTag" y={step + 250} />
      <Text bind={place.roleName} y={step + 265} width={196} height={32} size={24} bold on="scenery" />
      <Text
        name="fightPower"
        bind={place.fight}
        y={step + 235}
        font="count"
        size={26}
        color={colors.brassLight}
        on="scenery"
      />
      <MainButton bind={place.btnFight} y={12} width={160} height={72} click={place.onClickFight} vibrates>
        挑战
      </MainButton>
    </node>
  );
}

/**
 * Drawn from back to front, with the first place last so that it lies over its neighbours. The
 * background hangs from 400 above the upper edge, as its picture carries that much extra for
 * notches. The steps 150, 130 and 190 and the x of 220 must match the podium picture, or the feet
 * leave the stone.
 */
function Hall() {
  return (
    <>
      <Picture name="bg" of="texture/hall" y={400} anchorY={1} />
      <node name="embers" y={-360} width={600} height={400}>
        <Drift frame={picture("resources:Loading/texture/ember")} count={14} speed={36} sway={8} />
      </node>
      <Picture name="podium" of="texture/podium" y={-FOOT} anchorY={0} />
      <Place bind={view.Node2} x={-220} step={150} />
      <Place bind={view.Node3} x={220} step={130} />
      <Place bind={view.Node1} x={0} step={190} />
    </>
  );
}

/**
 * The parent is anchored at its upper edge, so a y of -56 means 56 below it.
 */
function Header() {
  return (
    <>
      <KitSprite of="title" name="ribbon" y={-56} width={420} />
      <Text bind={view.arenaName} y={-54} font="title" size={38} spacing={6} on="ember" />
      <Text bind={view.areaTip} y={-120} size={22} on="scenery" color={colors.brassLight} />
      <Entry name="btnRewardPre" icon={sign("chest")} x={-298} y={-56} click={view.onClickRewardPre}>
        排名奖励
      </Entry>
      <Text bind={view.endTime} x={-298} y={-144} font="count" size={26} on="scenery" color={colors.emberLight} />
      <Entry name="btn_qiehuan" icon={sign("turn")} x={298} y={-56} click={view.onClickChange}>
        切换战区
      </Entry>
    </>
  );
}

/**
 * The column headings, the rows and the player's own row share the same x values. Their boxes
 * differ in width, 696 against 660 for the list, but have a common centre, so the columns still
 * line up. Of the 504 in height, 48 go to the headings and 88 to the own row, which leaves 368 for
 * the list.
 */
function Ranking() {
  const heading = { size: 22, color: colors.boneDim };
  return (
    <node name="ranking" width={696} height={504} top={RANKING} bottom={132}>
      <KitSprite of="well" name="well" width={696} height={504} fill />
      <node name="header" width={696} height={48} top={2}>
        <Text {...heading} x={COLUMN.rank}>
          名次
        </Text>
        <Text {...heading} x={COLUMN.name} align="left">
          玩家
        </Text>
        <Text {...heading} x={COLUMN.fight}>
          战力
        </Text>
        <Text {...heading} x={326} align="right">
          每日0点刷新
        </Text>
      </node>
      <List bind={view.ranklist} cell="ui:Arena/arenaRankItem" width={660} height={368} top={48} bottom={88} />
      <KitSprite of="plate" name="myRank" width={696} height={88} bottom={0}>
        <KitSprite of="highlight" name="mark" width={696} height={88} />
        <Text
          name="rank"
          bind={view.myRank}
          x={COLUMN.rank}
          width={84}
          height={44}
          font="count"
          size={36}
          color={colors.brassLight}
        />
        <Text name="roleName" bind={view.myName} x={COLUMN.name} width={216} height={38} align="left" size={26} bold />
        <Text name="fight" bind={view.myFight} x={COLUMN.fight} font="count" size={30} color={colors.brassLight} />
        <Text x={248} size={22} color={colors.boneDim}>
          我的排名
        </Text>
      </KitSprite>
    </node>
  );
}

/**
 * The two labels are aligned right at 176 and so grow to the left, away from the advert button,
 * whose left edge is at 268 - 80 = 188.
 */
function Footer() {
  return (
    <node name="BottomNode" width={720} height={132} bottom={0}>
      <SideButton name="btnMain" x={-256} width={184} click={view.onClickMain}>
        返回营地
      </SideButton>
      <Entry
        name="btnWing"
        icon={sign("wings")}
        x={-108}
        y={16}
        scale={0.92}
        click={view.onClickWing}
        badge={[RedDotType.Wing]}
      >
        翅膀
      </Entry>
      <Text bind={view.timesLabel} x={176} y={18} align="right" size={28} bold />
      <Text bind={view.tipLabel} x={176} y={-20} align="right" size={22} color={colors.boneDim} />
      <AdvertButton name="btnAd" look="side" x={268} width={160} click={view.onClickAd}>
        +1
      </AdvertButton>
    </node>
  );
}

/**
 * The dark picture fills the screen beyond the safe area too and carries the touch blocker. It
 * must stay ahead of the other nodes, or it would cover them.
 */
export default (
  <node fill>
    <ArenaView />
    <Picture name="night" of="resources:kit/plain" color={colors.ink} fill>
      <TouchBlocker />
    </Picture>
    <node name="safeArea" width={720} height={1280}>
      <QoWidget alignTop alignBottom top={0} bottom={0} isTopSafeAreaAdapter isBottomSafeAreaAdapter />
      <node name="hall" width={720} height={RANKING} anchorY={1} top={0}>
        <Hall />
      </node>
      <Ranking />
      <Footer />
    </node>
    <node name="TopNode" width={720} height={160} anchorY={1}>
      <QoWidget alignTop top={0} isTopMenuButtonAdapter />
      <Header />
    </node>
  </node>
);
