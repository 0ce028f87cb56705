/*
 * Lays out one row of the ranking rewards, the rank on the left and its rewards on the right.
 */
import { colors, KitSprite, Rewards, Text } from "#kit";
import { fields } from "#prefab";
import { ArenaRankRewardItem } from "#screens/arena/rewards/ArenaRankRewardItem";

const item = fields(ArenaRankRewardItem);

/**
 * The rewards are anchored at their left edge, -104, so more of them grow rightwards, clear of the
 * rank label, which ends at -122.
 */
export default (
  <node width={620} height={140}>
    <ArenaRankRewardItem />
    <KitSprite of="plate" name="bg" width={616} height={134} />
    <Text x={-204} y={30} size={22} color={colors.boneDim}>
      名次
    </Text>
    <Text
      bind={item.rankLabel}
      x={-204}
      y={-14}
      width={164}
      height={54}
      font="count"
      size={46}
      color={colors.brassLight}
    />
    <Rewards bind={item.rewardContent} x={-104} anchorX={0} iconScale={0.9} />
  </node>
);
