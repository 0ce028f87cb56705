/*
 * Lays out one cell of the skill list with two faces, a skill with its name and level, and a
 * locked plate. SkillItem holds both faces and the labels.
 */
import { colors, KitSprite, Press, Text } from "#kit";
import { SkillMedal } from "#kit/hero";
import { fields } from "#prefab";
import { SkillItem } from "#screens/talent/loadout/SkillItem";

const item = fields(SkillItem);

/**
 * `unLock` is bound to the face that reads as not yet unlocked, so it belongs to the locked state
 * despite its name. The worn mark is a child of the skill face and vanishes with it.
 */
export default (
  <node width={200} height={210}>
    <SkillItem />
    <Press />
    <KitSprite of="plate" bind={item.skill} width={192} height={202}>
      <SkillMedal name="medal" size={112} icon={item.icon} y={30} />
      <Text bind={item.skillName} y={-46} width={168} height={36} size={26} bold />
      <Text bind={item.skillLv} y={-76} font="count" color={colors.brassLight} />
      <KitSprite of="worn" bind={item.isEquip} y={80} width={92}>
        <Text size={22} bold on="gold">
          已上阵
        </Text>
      </KitSprite>
    </KitSprite>
    <KitSprite of="well" bind={item.unLock} width={188} height={198}>
      <KitSprite of="lock" name="lock" y={24} opacity={110} />
      <Text y={-40} color={colors.mist} bold>
        未解锁
      </Text>
    </KitSprite>
  </node>
);
