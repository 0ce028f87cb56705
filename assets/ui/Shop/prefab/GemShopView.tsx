/*
 * Lays out the gem shop: a scene with the chest, a plate with level and progress, and a scroll
 * area with two draw cards. The page is built up from the lower edge, so the scene keeps its place
 * above the plate while taller screens show more of the vault. `Draw` makes both cards from one
 * layout, and its props carry the view's handlers and labels into it. GemShopView thus has a free
 * and a paid handler for each card, and fills the texts through the bound labels.
 */
import type { Label } from "#engine";
import { Drift, RedDotType } from "#framework";
import {
  Badge,
  Bar,
  Caption,
  colors,
  GoldButton,
  KitSprite,
  MainButton,
  PageBackdrop,
  Picture,
  Scroll,
  SideButton,
  Text,
} from "#kit";
import { type Bind, fields, type Method, picture } from "#prefab";
import { GemShopView } from "#screens/gem/shop/GemShopView";

const view = fields(GemShopView);

/** Heights from the lower edge up: the two draws, then the level plate; the scene takes the rest. */
const DRAWS = 728;
/**
 * The level plate starts 8 above the draws, so it covers 736 to 808. The scene's base line is at
 * 788, which hides the lowest 20 of the scene behind the plate.
 */
const PLATE = 72;
/**
 * Place of the pay button; the free button mirrors it. With a width of 280 they reach from 16 to
 * 296 on either side, 32 apart.
 */
const BUTTON = { x: 156, y: -122, width: 280, height: 96 };

/**
 * What differs between the two cards. Handlers and labels come in as references to members of the
 * view, so `Draw` itself need not know which draw it shows.
 */
interface DrawProps {
  name: string;
  title: string;
  /**
   * Path of the card picture, such as `ui:Shop/texture/three`; it is drawn without a given size.
   */
  of: string;
  /** The free draw is paid with an advert, and the paid one is the page's main button. */
  isLarge?: boolean;
  /**
   * The red dot hangs on the free button, not on the paid one.
   */
  badge: RedDotType;
  clickFree: Method;
  clickPay: Method;
  freeLabel: Bind<Label>;
  leftTime: Bind<Label>;
  price: Bind<Label>;
}

/**
 * The card is 300 high and raised by 22, so it ends at -128, and the buttons, from -170 to -74,
 * hang over its lower edge. On the free button `x` must follow the spread of BUTTON, or the spread
 * would put it on top of the pay button.
 */
function Draw({ name, title, of, isLarge, badge, clickFree, clickPay, freeLabel, leftTime, price }: DrawProps) {
  // The name needs its capital letter: JSX takes a lower-case tag for a built-in element, not for
  // a variable that holds a component.
  const PayButton = isLarge ? MainButton : SideButton;
  // The texts on the pay button need the backdrop that matches the chosen button, so these two
  // choices must change together.
  const payBackdrop = isLarge ? "ember" : "steel";
  // Moves the words right to make room for the advert mark, which is drawn at -84 under the same
  // condition.
  const wordsX = isLarge ? 24 : 0;
  return (
    <node name={name} width={680} height={344}>
      <Picture name="card" of={of} y={22} />
      <Text name="title" x={-296} y={70} align="left" font="title" size={56} spacing={4} on="scenery">
        {title}
      </Text>
      <GoldButton name="freeBtn" click={clickFree} vibrates {...BUTTON} x={-BUTTON.x}>
        {isLarge && <Picture name="advert" of="common:texture/icon_guanggao" x={-84} />}
        <Caption name="label" on="gold" bind={freeLabel} x={wordsX} y={16} size={30} />
        <Text name="leftTime" on="gold" bind={leftTime} x={wordsX} y={-19} size={22} bold />
        <Badge ids={[badge]} />
      </GoldButton>
      <PayButton name="payBtn" click={clickPay} vibrates {...BUTTON}>
        <Caption on={payBackdrop} y={16} size={30}>
          立即抽取
        </Caption>
        <Picture name="diamond" of="common:icon/sign/diamond" x={-30} y={-20} width={30} height={30} />
        <Text name="price" bind={price} x={-10} y={-20} align="left" font="count" size={28} on={payBackdrop} />
      </PayButton>
    </node>
  );
}

/**
 * The digits in the handlers count buttons, not gems: 1 and 2 are free and paid for the
 * three-draw, 3 and 4 the same for the ten-draw. A swapped pair would let the free button start
 * the paid draw.
 */
export default (
  <node fill>
    <GemShopView />
    <PageBackdrop />
    <node name="scene" width={720} height={0} bottom={DRAWS + PLATE - 12}>
      <Picture name="vault" of="ui:Shop/texture/vault" y={400} />
      <Picture name="rays" of="common:texture/rays" x={172} y={140} />
      <Picture name="chest" of="ui:Shop/texture/gemChest" x={172} y={110} />
      <node name="sparks" x={172} y={220} width={300} height={260}>
        <Drift frame={picture("resources:Loading/texture/ember")} count={10} speed={36} sway={8} />
      </node>
      <Text
        name="title"
        x={-262}
        y={134}
        align="left"
        font="title"
        size={58}
        spacing={4}
        color={colors.brassLight}
        on="scenery"
      >
        宝石宝箱
      </Text>
      <Text name="hint" x={-260} y={78} align="left" size={22} color={colors.boneDim} on="scenery">
        等级越高，宝石越好
      </Text>
    </node>
    <KitSprite of="plate" name="level" bottom={DRAWS + 8} width={680} height={PLATE}>
      <Text x={-316} align="left" bold color={colors.boneDim}>
        等级
      </Text>
      <Text bind={view.lvLabel1} x={-258} align="left" font="count" size={36} color={colors.brassLight} />
      <Bar name="bar" bind={view.bar} of="exp" x={80} width={476} height={34} />
      <Text bind={view.progressLabel} x={80} font="count" size={26} on="scenery" />
    </KitSprite>
    <Scroll bottom={0} width={680} height={DRAWS}>
      <Draw
        name="3lianNode"
        title="三连抽"
        of="ui:Shop/texture/three"
        badge={RedDotType.Shop_Draw3}
        clickFree={view.onClickDraw1}
        clickPay={view.onClickDraw2}
        freeLabel={view.threeFreeLabel}
        leftTime={view.threeFreeLeftTime}
        price={view.threePayLabel}
      />
      <Draw
        name="10lianNode"
        title="十连抽"
        of="ui:Shop/texture/ten"
        isLarge
        badge={RedDotType.Shop_Draw10}
        clickFree={view.onClickDraw3}
        clickPay={view.onClickDraw4}
        freeLabel={view.tenFreeLabel}
        leftTime={view.tenFreeLeftTime}
        price={view.tenPayLabel}
      />
    </Scroll>
  </node>
);
