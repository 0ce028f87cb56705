/*
 * Lays out the server selection popup: a titled window around a scrolling list whose row is a
 * plate with a name on it.
 */
import { Sprite, TouchBlocker } from "#engine";
import { ViewType } from "#framework";
import { KitSprite, PopIn, piece, Scroll, Text, Window } from "#kit";
import { fields } from "#prefab";
import { SeletServerView } from "#startup/login/SeletServerView";

const view = fields(SeletServerView);
/**
 * Shared by the scroll area, its row and the well behind them. The well adds 32 to both sides, so
 * a rim of 16 stays visible all round: 592 by 572.
 */
const LIST = { width: 560, height: 540 };

export default (
  <node fill>
    <SeletServerView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window height={700} title="选择服务器" />
    <KitSprite of="well" name="well" y={-16} width={LIST.width + 32} height={LIST.height + 32} />
    <Scroll bind={view.scroll} y={-16} {...LIST}>
      <node name="item" width={LIST.width} height={88}>
        <Sprite frame={piece("plate")} mode="sliced" />
        <TouchBlocker />
        <Text name="name" size={32} bold>
          服务器
        </Text>
      </node>
    </Scroll>
  </node>
);
