/*
 * One row of the ranking list, filled by RankItem through the bound fields. The highlight lies
 * above the plate but below the texts and stays inactive until the row is marked as the player's
 * own. The uncrowned plate is the starting sprite behind the rank number, and bindSprite lets the
 * code swap it.
 */
import { colors, KitSprite, Picture, Text } from "#kit";
import { fields } from "#prefab";
import { RankItem } from "#screens/social/rank/RankItem";

const item = fields(RankItem);

export default (
  <node width={640} height={80}>
    <RankItem />
    <KitSprite of="plate" name="bg" width={628} height={76} />
    <KitSprite of="highlight" bind={item.selfMark} width={628} height={76} active={false} />
    <Picture bindSprite={item.icon} of="texture/img_phb_paimin_di04" x={-268} y={2} width={64} height={64} />
    <Text bind={item.value1} x={-268} width={46} height={38} font="count" size={30} on="scenery" />
    <Text bind={item.value2} x={-216} width={216} height={38} align="left" size={26} bold />
    <Text bind={item.value3} x={66} width={110} height={38} font="count" size={30} />
    <Text bind={item.value4} x={222} width={160} height={38} font="count" size={30} color={colors.brassLight} />
  </node>
);
