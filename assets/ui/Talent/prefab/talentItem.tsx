/*
 * Lays out one talent of the tree: branches, medal with its lock, name tag, level and the "+"
 * beside it. TalentNode takes presses on the icon and on the "+" through separate handlers. The
 * branches come first, so that the medal covers the ends that lie under it.
 */
import { colors, KitSprite, Picture, Press, Text } from "#kit";
import { SkillMedal } from "#kit/hero";
import { fields } from "#prefab";
import { TalentNode } from "#screens/talent/tree/TalentNode";

const item = fields(TalentNode);

const SIZE = 112;
/** The tutorial lets taps through to this box, so it lies within the icon and clear of the "+". */
const BOX = 104;
/**
 * Side of the square that takes presses for the "+"; the pictures in it are shifted left, towards
 * the icon.
 */
const ADD = 84;

/** Code turns and stretches it to the prerequisite. */
function Branch({ at }: { at: number }) {
  // The anchor at the left end keeps that end in place while the branch is turned or stretched.
  // The open and lit pictures start at the same end and lie over the closed one. Names count from
  // 1 but the bound fields from 0, so `at` 0 is `branch1`.
  return (
    <Picture
      name={`branch${at + 1}`}
      bind={item.branches[at]}
      of="ui:Talent/texture/branchClosed"
      width={200}
      height={28}
      anchorX={0}
    >
      <Picture name="open" of="ui:Talent/texture/branchOpen" anchorX={0} />
      <Picture name="lit" of="ui:Talent/texture/branchLit" anchorX={0} />
    </Picture>
  );
}

/**
 * The "+" square is centred at (104 + 84) / 2 = 94, so its left edge at 52 just meets the right
 * edge of the box and the two do not overlap. Padlock and advert mark share one place, as do the
 * three states of the "+", nearly, so TalentNode has to choose which one shows.
 */
export default (
  <node width={BOX} height={BOX}>
    <TalentNode />
    <Branch at={0} />
    <Branch at={1} />
    <node bind={item.medal}>
      <Picture name="glow" bind={item.glow} of="ui:Role/texture/glow" width={200} height={200} />
      <SkillMedal name="skill" size={SIZE} ring="skill-passive" icon={item.icon}>
        <Press click={item.onClickIcon} />
        <KitSprite of="skill-active" bind={item.unlock} width={SIZE} height={SIZE} />
        <node bind={item.lock} x={-44} y={-28}>
          <Picture bind={item.padlock} of="common:texture/icon_suoding" width={33} height={36} />
          <Picture bind={item.advertMark} of="common:texture/icon_guanggao" width={44} height={44} />
        </node>
      </SkillMedal>
    </node>
    <Picture name="tag" of="ui:MainView/prefab/texture/tag" sliced y={-72} width={148} height={32} />
    <Text bind={item.talentName} y={-72} width={136} height={30} size={22} bold />
    <Text
      name="Lv"
      bind={item.lvLabel}
      x={40}
      y={46}
      align="left"
      font="count"
      size={24}
      color={colors.boneDim}
      on="scenery"
    />
    <node name="btnAdd" x={(BOX + ADD) / 2} y={-22} width={ADD} height={ADD}>
      <Press click={item.onClickAdd} />
      <Picture bind={item.addOpen} of="ui:Talent/texture/addOpen" x={-26} />
      <Picture bind={item.addClosed} of="ui:Talent/texture/addClosed" x={-40} y={-6} scale={0.75} />
      <Picture bind={item.addDone} of="ui:Talent/texture/addDone" x={-46} y={-8} scale={0.75} />
    </node>
    <KitSprite of="dot" bind={item.redPoint} x={90} y={0} />
  </node>
);
