/*
 * Lays out the popup with the ranking rewards. Two tabs share a single list, and a change of tab
 * goes to the view's onTabChanged.
 */
import { ViewType } from "#framework";
import { colors, KitSprite, List, PopIn, Text, TopTabs, Window } from "#kit";
import { fields } from "#prefab";
import { ArenaRankRewardView } from "#screens/arena/rewards/ArenaRankRewardView";

const view = fields(ArenaRankRewardView);

const TABS = [
  { name: "toggle1", text: "每日" },
  { name: "toggle2", text: "阶段" },
];

/**
 * The well comes before the list so that it lies behind it, and is 16 larger both ways, which
 * leaves a rim of 8.
 */
export default (
  <node fill>
    <ArenaRankRewardView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window width={688} height={1020} title="排名奖励" close={view.close} />
    <TopTabs tabs={TABS} bind={view.tab} change={view.onTabChanged} y={392} width={604} />
    <KitSprite of="well" name="well" y={-46} width={636} height={768} />
    <List bind={view.list} cell="ui:Arena/arenaRankRewardItem" y={-46} width={620} height={752} />
    <Text bind={view.tip} y={-460} color={colors.boneDim}>
      每日22点结算
    </Text>
  </node>
);
