/*
 * Lays out the roulette popup: a wheel with its pointer between two flames, a ticket counter, and
 * buttons for one draw or ten. Three components take part: the view for the whole popup, the wheel
 * for the reward container and pointer, and the item for a single reward. Each gets its nodes
 * through its own set of fields.
 */
import { ClipPlayer, Opacity } from "#engine";
import { ViewType } from "#framework";
import { type ButtonProps, Caption, Counter, colors, MainButton, Picture, PopIn, SideButton, Text, Window } from "#kit";
import { asset, fields } from "#prefab";
import { LuckyRouletteView } from "#screens/activity/roulette/LuckyRouletteView";
import { RouletteItem, RouletteWheel } from "#screens/activity/roulette/RouletteWheel";

const view = fields(LuckyRouletteView);
const wheel = fields(RouletteWheel);
/**
 * These belong to the reward item, so they are bound only inside the node that carries
 * RouletteItem.
 */
const item = fields(RouletteItem);

const TICKET = "common:icon/item/item_110003";
/**
 * Wheel and flames both count from this height, so they move together; the flames end up at 110 -
 * 236 = -126.
 */
const WHEEL_Y = 110;

/**
 * The sign of x mirrors the picture: -250 gives a scale of -1 and 250 gives 1. An x of 0 would
 * scale it to nothing.
 */
const Flame = ({ x }: { x: number }) => (
  <Picture name="flame" of="texture/flame_0" x={x} y={WHEEL_Y - 236} scaleX={Math.sign(x)}>
    <ClipPlayer defaultClip={asset("flame", "clip")} playOnLoad />
  </Picture>
);

/**
 * Draws the button for one or ten draws; the number sets the caption, the ticket count and the
 * look. The caller's props are spread last, so they win over the position, size and vibration set
 * here.
 */
function DrawButton({ times, ...button }: ButtonProps & { times: 1 | 10 }) {
  // The constant tuples keep "ember" and "steel" as literal types for the caption. The capital
  // letter in Button matters, since JSX would take a lower-case name for a built-in element.
  const [Button, on] = times === 10 ? ([MainButton, "ember"] as const) : ([SideButton, "steel"] as const);
  return (
    <Button y={-392} width={280} height={100} vibrates {...button}>
      <Caption on={on} x={-50} size={34}>{`抽${times}次`}</Caption>
      <Picture name="ticket" of={TICKET} x={50} width={52} height={52} />
      <Text x={80} align="left" font="count" size={34} on="scenery">
        {times}
      </Text>
    </Button>
  );
}

/**
 * A reward item has its origin at the wheel's centre: the light's tip lies there, the count stands
 * 140 out and the icon 194 out. Turning the item about that origin by 45 degrees carries all three
 * to the next field.
 */
export default (
  <node fill>
    <LuckyRouletteView type={ViewType.POPUP} />
    <PopIn />
    <Window width={672} height={960} title="幸运转盘" close={view.close} />
    <Flame x={-250} />
    <Flame x={250} />
    <Picture name="wheel" of="texture/wheel" y={WHEEL_Y}>
      <RouletteWheel bind={view.wheel} />
      <node bind={wheel.rewardContent}>
        <node name="rewardItem" active={false}>
          <RouletteItem />
          <Picture name="seletBg" of="texture/litField" width={200} height={252} anchorY={0}>
            <Opacity bind={item.seletBg} />
          </Picture>
          <node bind={item.icon} y={194} width={118} height={118} scale={0.9} />
          <Text bind={item.numLb} y={140} font="count" size={26} on="scenery">
            x 1
          </Text>
        </node>
      </node>
      <Picture bind={wheel.point} of="texture/pointer" />
    </Picture>
    <Text bind={view.tipLabel} y={-214} font="title" size={32} spacing={2} color={colors.brassLight}>
      80次内必中豪华大奖
    </Text>
    <Counter
      name="tickets"
      icon={TICKET}
      bind={view.num}
      add={{ name: "btn_jia", click: view.onClickAdd }}
      y={-286}
      width={196}
    />
    <DrawButton name="oneDrawBtn" times={1} click={view.onClickDrawOne} x={-150} />
    <DrawButton name="tenDrawBtn" times={10} click={view.onClickDrawTen} x={150} />
  </node>
);
