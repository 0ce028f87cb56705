import { StackLayout } from "#engine";
import { fields, type NodeAttributes } from "#prefab";
import { RewardSlot } from "#screens/rewards/RewardSlot";
import { KitSprite, Picture } from "./Picture";
import { colors } from "./palette";
import { Text } from "./Text";

const slot = fields(RewardSlot);

const ICON_SIZE = 118;

interface RewardsProps extends Omit<NodeAttributes, "children"> {
  /** At a scale of 1 an icon is 118 wide. */
  iconScale?: number;
  gap?: number;
}

/** A centred row of reward icons with their marks. Fill it with `fillItems(node, RewardSlot, slotRewards(pairs))`. */
export function Rewards({ iconScale = 1, gap = 12, ...node }: RewardsProps) {
  const size = ICON_SIZE * iconScale;
  return (
    <node width={size} height={size} {...node}>
      <StackLayout direction="row" gapX={gap} resize />
      <node name="item" width={size} height={size} active={false}>
        <RewardSlot />
        <node bind={slot.icon} width={ICON_SIZE} height={ICON_SIZE} scale={iconScale} />
        <KitSprite bind={slot.lock} of="lock" x={size / 2 - 14} y={size / 2 - 14} scale={0.8} active={false} />
        <KitSprite bind={slot.btnGet} of="dot" x={size / 2 - 8} y={size / 2 - 8} active={false} />
        <node bind={slot.got} active={false}>
          <Picture
            name="shade"
            of="resources:kit/slot"
            sliced
            width={size - 6}
            height={size - 6}
            color={colors.ink}
            opacity={150}
          />
          <Picture name="tick" of="common:icon/sign/done" width={size * 0.62} height={size * 0.62} />
        </node>
      </node>
    </node>
  );
}

/** A tick with a caption, in the place of a claim button that has been used. */
export function Claimed({ size = 26, ...node }: Omit<NodeAttributes, "children"> & { size?: number }) {
  return (
    <node {...node}>
      <Picture name="tick" of="common:icon/sign/done" x={-1.65 * size} width={1.2 * size} height={1.2 * size} />
      <Text x={0.7 * size} size={size} bold color={colors.good}>
        已领取
      </Text>
    </node>
  );
}
