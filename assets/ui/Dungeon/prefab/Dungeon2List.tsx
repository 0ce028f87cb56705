/*
 * Builds the popup that lists the layers of one dungeon, with a tip on drop rates below the list
 * and two buttons at the foot, one for extra attempts and one to fight. The rows come from the
 * dungeon2ListItem prefab, whose width of 620 is also the list's width. The window's title is
 * taken from the table of dungeon names.
 */
import { DungeonName, DungeonType } from "#data";
import { RedDotType, ViewType } from "#framework";
import { AdvertButton, Badge, Caption, colors, KitSprite, List, MainButton, PopIn, Rich, Text, Window } from "#kit";
import { fields } from "#prefab";
import { Dungeon2ListView } from "#screens/dungeon/abyss/Dungeon2ListView";

const view = fields(Dungeon2ListView);

/**
 * The well is 16 larger than the list both ways, a margin of 8 on each side. The attempts text is
 * a child of the fight button, so its y of -74 lands at -398 - 74 = -472, level with the text
 * under the other button; move them together.
 */
export default (
  <node fill>
    <Dungeon2ListView type={ViewType.POPUP} />
    <PopIn />
    <Window width={688} height={1060} title={DungeonName[DungeonType.TYPE2]} close={view.close} />
    <KitSprite of="well" name="well" y={92} width={636} height={724} />
    <List
      name="ScrollView"
      bind={view.scrollView}
      cell="ui:Dungeon/prefab/dungeon2ListItem"
      y={92}
      width={620}
      height={708}
    />
    <Rich bind={view.levelTip} y={-308} size={26} maxWidth={620}>
      难度提升，神话装备掉率提升
    </Rich>
    <AdvertButton name="btnAd" look="side" x={-156} y={-398} width={276} height={96} click={view.onClickAdAddTimes}>
      增加次数
    </AdvertButton>
    <Text bind={view.addtimes} x={-156} y={-472} size={22} color={colors.boneDim} />
    <MainButton name="btnFight" x={156} y={-398} width={276} height={96} click={view.onClickFight} vibrates>
      <Caption size={38} spacing={6}>
        挑战
      </Caption>
      <Text bind={view.times} y={-74} size={22} />
      <Badge ids={[RedDotType.Dungeon_2]} />
    </MainButton>
  </node>
);
