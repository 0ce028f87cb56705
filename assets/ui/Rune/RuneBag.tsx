/*
 * The rune page: a board of sockets with the totals in its middle, a toolbar with filter tabs and
 * a decompose button, and the list of owned runes. RuneBagView on the root owns the behavior; the
 * board and the list are shared pieces from the rune kit that receive its fields. The three blocks
 * are stacked by adding up heights from the top.
 */
import { colors, Entry, KitSprite, Picture, Press, Segments, SideButton, Text } from "#kit";
import { fields } from "#prefab";
import { RuneBagView } from "#screens/rune/bag/RuneBagView";
import { BOARD_HEIGHT, RuneBoard, RuneList } from "../../kit/runes";

const view = fields(RuneBagView);

const TOOLBAR = 80;
/**
 * The order here is the order on the board, from top to bottom. The view's fields go 1, 3, 5, so
 * they can't be derived from the row number. Each icon name is both the node's name and the
 * picture under common:icon/sign.
 */
const TOTALS = [
  { bind: view.attr1, icon: "attack", text: "攻击力:" },
  { bind: view.attr3, icon: "defence", text: "防御力:" },
  { bind: view.attr5, icon: "life", text: "生命值：" },
];

/**
 * The totals step down by 40: rows 0, 1 and 2 stand at y 46, 6 and -34, which leaves y -70 free
 * for the tip about choosing a socket. That tip is bound as a node and starts inactive, so the
 * code switches it on without touching its text. The list begins 2 below the toolbar and takes its
 * top from BOARD_HEIGHT, so it follows when the board changes.
 */
export default (
  <node fill>
    <RuneBagView />
    <RuneBoard bind={view.slotNode}>
      {TOTALS.map(({ bind, icon, text }, row) => (
        <node name={icon} y={46 - 40 * row}>
          <Picture name="icon" of={`common:icon/sign/${icon}`} x={-108} width={34} height={34} />
          <Text x={-86} align="left" color={colors.boneDim}>
            {text}
          </Text>
          <Text bind={bind} x={126} width={120} height={38} align="right" font="count" size={30} on="scenery">
            0
          </Text>
        </node>
      ))}
      <Entry name="btnXueMai" icon="ui:Rune/texture/bloodline" click={view.onClickXueMai} x={-184} y={12} scale={0.86}>
        血脉
      </Entry>
      <KitSprite name="btn_tishi" of="medal" x={184} width={76} height={76}>
        <Press click={view.onClickAttrPreview} />
        <Text font="title" size={44} color={colors.brassLight} on="scenery">
          ?
        </Text>
      </KitSprite>
      <Text bindNode={view.wearTip} y={-70} size={22} bold color={colors.emberLight} on="scenery" active={false}>
        点击孔位装备符文
      </Text>
    </RuneBoard>
    <node name="toolbar" top={BOARD_HEIGHT} width={696} height={TOOLBAR}>
      <Segments
        bind={view.tab}
        change={view.onTabChanged}
        x={-100}
        width={496}
        size={26}
        tabs={[
          { name: "toggle1", text: "全部" },
          { name: "toggle2", text: "碎片" },
          { name: "toggle3", text: "完整符文" },
        ]}
      />
      <SideButton name="btnBreak" click={view.onClickBreak} x={258} width={180} height={76}>
        分解
      </SideButton>
    </node>
    <RuneList top={BOARD_HEIGHT + TOOLBAR + 2} bind={view.bagList} bindEmpty={view.emptyTip}>
      暂无符文，副本中可获得符文碎片
    </RuneList>
  </node>
);
