/*
 * Builds the popup for choosing a dungeon, a scrolling column of cards. The one card inside the
 * scroll is inactive and serves as the pattern for the entries. Two components take part: the view
 * is given the content node, and the card component on the pattern is given the parts of its own
 * card.
 */
import { Sprite } from "#engine";
import { RedDot, ViewType } from "#framework";
import { colors, KitSprite, PopIn, Press, Scroll, Text, Window } from "#kit";
import { fields, picture } from "#prefab";
import { DungeonCard } from "#screens/dungeon/list/DungeonCard";
import { DungeonListView } from "#screens/dungeon/list/DungeonListView";

const view = fields(DungeonListView);
/**
 * Bindings inside the pattern go to the card, not to the view, so that each card made from it can
 * hold its own parts.
 */
const card = fields(DungeonCard);

/**
 * With a padding of 8 the card's 620 fills the scroll's 636. Four cards fit its height exactly: 4
 * * 200 + 3 * 12 + 2 * 8 = 852.
 */
const CARD = { width: 620, height: 200 };

export default (
  <node fill>
    <DungeonListView type={ViewType.POPUP} />
    <PopIn />
    <Window width={688} height={972} title="副本选择" close={view.close} />
    <Scroll name="list" bindContent={view.content} y={-22} width={636} height={852} gap={12} padding={8}>
      <node name="item" {...CARD} active={false}>
        <DungeonCard />
        <Press click={card.onClick} />
        <KitSprite of="well" bind={card.noOpen} {...CARD}>
          <KitSprite of="lock" name="lock" x={-84} opacity={170} />
          <Text x={30} font="title" size={34} spacing={4} color={colors.mist}>
            敬请期待
          </Text>
        </KitSprite>
        <node {...CARD}>
          <Sprite bind={card.bg} frame={picture("ui:Dungeon/texture/card_treasure")} />
          <Text bind={card.dungeonName} x={-270} y={24} align="left" font="title" size={46} spacing={4} on="scenery" />
          <Text
            bind={card.dungeonClass}
            x={-268}
            y={-36}
            align="left"
            size={30}
            bold
            on="scenery"
            color={colors.brassLight}
          />
        </node>
        <node x={296} y={88} width={24} height={24}>
          <RedDot bind={card.redPoint} />
        </node>
      </node>
    </Scroll>
  </node>
);
