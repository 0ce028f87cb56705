/*
 * Lays out one row of the arena ranking, with a challenge button that calls the row's own
 * component.
 */
import { colors, KitSprite, SideButton, Text } from "#kit";
import { fields } from "#prefab";
import { ArenaRankItem } from "#screens/arena/ladder/ArenaRankItem";

const item = fields(ArenaRankItem);

/**
 * The x values -280, -222 and 78 repeat COLUMN in ArenaView and must change with it. The highlight
 * starts hidden and lies between plate and texts.
 */
export default (
  <node width={660} height={84}>
    <ArenaRankItem />
    <KitSprite of="plate" name="bg" width={660} height={80} />
    <KitSprite of="highlight" bind={item.selfMark} width={660} height={80} active={false} />
    <Text bind={item.rank} x={-280} font="count" size={34} />
    <Text bind={item.roleName} x={-222} width={216} height={38} align="left" size={26} bold />
    <Text bind={item.fight} x={78} font="count" size={30} color={colors.brassLight} />
    <SideButton bind={item.btnFight} x={248} width={144} height={72} click={item.onClickFight} vibrates>
      挑战
    </SideButton>
  </node>
);
