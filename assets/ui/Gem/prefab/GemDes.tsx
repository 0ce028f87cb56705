/*
 * Builds the popup for a single gem: icon and name at the top, a well with its attributes, and one
 * button at the foot. The icon is the shared gem prefab placed under a bound node. Merge, inlay
 * and remove buttons lie on top of each other, with just the merge button active at first, so the
 * view has to switch them.
 */
import { StackLayout } from "#engine";
import { ViewType } from "#framework";
import { AttributeRow, colors, KitSprite, MainButton, PopIn, SideButton, Text, Window } from "#kit";
import { fields } from "#prefab";
import { GemDesView } from "#screens/gem/detail/GemDesView";

const view = fields(GemDesView);

/** Room for six attributes; code makes the window as high as it has to be. */
const ROWS = { y: -32, width: 400, height: 6 * 44 };
/**
 * One place for three buttons; two active at once would cover each other.
 */
const BUTTON = { y: -248, width: 280 };

/**
 * The well is wider than the rows by 52 and higher by 36, a margin of 26 at the sides and 18 above
 * and below. Rows of 44 without a gap fill the 264 set aside for six.
 */
export default (
  <node fill>
    <GemDesView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window width={540} height={660} close={view.close} />
    <node bind={view.icon} x={-150} y={216}>
      <prefab of="common:prefab/gemItem" />
    </node>
    <Text
      bind={view.nameLabel}
      x={-72}
      y={216}
      width={290}
      height={56}
      align="left"
      font="title"
      size={40}
      color={colors.brassLight}
    />
    <KitSprite of="well" name="well" y={ROWS.y} width={ROWS.width + 52} height={ROWS.height + 36} />
    <node bind={view.attrList} {...ROWS}>
      <StackLayout />
      <AttributeRow width={ROWS.width} height={44} valueColor={colors.good} />
    </node>
    <MainButton bind={view.composeBtn} click={view.onClickCompose} {...BUTTON}>
      合成
    </MainButton>
    <MainButton bind={view.equipBtn} click={view.onClickEquip} {...BUTTON} active={false}>
      镶嵌宝石
    </MainButton>
    <SideButton bind={view.unEquipBtn} click={view.onClickUnEquip} {...BUTTON} active={false}>
      卸下
    </SideButton>
  </node>
);
