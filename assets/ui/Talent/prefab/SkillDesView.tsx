/*
 * Lays out the popup that describes one skill: medal, name and type above, the text in a well, and
 * a button on the window's lower edge. SkillDesView fills the bound labels, and `onClickActive`
 * takes the press on the button.
 */
import { ViewType } from "#framework";
import { Caption, colors, KitSprite, MainButton, Picture, Text, Window } from "#kit";
import { SkillMedal } from "#kit/hero";
import { fields } from "#prefab";
import { SkillDesView } from "#screens/talent/skillDes/SkillDesView";

const view = fields(SkillDesView);

/**
 * The button starts hidden and holds two faces, one with an advert mark and one with a plain
 * label. Both take up its middle, so one has to be hidden for the other to be readable. Its y of
 * -210 is half the window's height of 420.
 */
export default (
  <node fill>
    <SkillDesView type={ViewType.POPUP} maskClickable />
    <Window width={620} height={420} close={view.close} />
    <SkillMedal name="skillIcon" size={128} icon={view.skillIcon} x={-202} y={108} />
    <Text
      bind={view.skillName}
      x={-116}
      y={130}
      width={340}
      height={56}
      align="left"
      font="title"
      size={42}
      spacing={2}
      on="scenery"
    />
    <Text bind={view.skillType} x={-116} y={78} align="left" size={26} bold color={colors.brassLight} />
    <KitSprite of="well" name="well" y={-60} width={548} height={168} />
    <Text bind={view.skillDes} x={-250} y={-60} width={500} align="left" size={26} lineHeight={38} />
    <MainButton bind={view.btnActive} click={view.onClickActive} y={-210} width={292} height={104} active={false}>
      <node bind={view.adIcon}>
        <Picture name="advert" of="common:texture/icon_guanggao" x={-56} />
        <Text x={28} font="title" size={38} spacing={2} on="ember">
          激活
        </Text>
      </node>
      <Caption name="btnLabel" bind={view.btnLabel} size={38}>
        天赋点*1
      </Caption>
    </MainButton>
  </node>
);
