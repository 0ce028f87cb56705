import { Mask, ScrollView, Sprite, StackLayout, TouchBlocker } from "#engine";
import { ViewType } from "#framework";
import { KitSprite, PopIn, piece, Text, Window } from "#kit";
import { fields } from "#prefab";
import { SeletServerView } from "#startup/login/SeletServerView";

const view = fields(SeletServerView);
const scroll = fields(ScrollView);
const LIST = { width: 560, height: 540 };

export default (
  <node fill>
    <SeletServerView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window height={700} title="选择服务器" />
    <KitSprite of="well" name="well" y={-16} width={LIST.width + 32} height={LIST.height + 32} />
    <node name="ScrollView" y={-16} {...LIST}>
      <ScrollView />
      <node name="view" {...LIST}>
        <Mask />
        <node name="content" bind={[scroll.content, view.content]} y={LIST.height / 2} {...LIST} anchorY={1}>
          <StackLayout gapY={8} resize />
          <node name="item" width={LIST.width} height={88}>
            <Sprite frame={piece("plate")} mode="sliced" />
            <TouchBlocker />
            <Text name="name" size={32} bold>
              服务器
            </Text>
          </node>
        </node>
      </node>
    </node>
  </node>
);
