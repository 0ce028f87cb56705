import type { GameNode } from "#engine";
import { Sprite } from "#engine";
import { type QoScrollView, RedDot } from "#framework";
import { type Bind, fields, type NodeAttributes } from "#prefab";
import type { RuneItemData } from "#screens/rune/shared/RuneItemData";
import { RuneSlot } from "#screens/rune/shared/RuneSlot";
import { Press } from "./Button";
import { EmptyHint } from "./EmptyHint";
import { List } from "./List";
import { KitSprite, Picture } from "./Picture";
import { colors } from "./palette";
import { Text } from "./Text";

// What the pages of the rune screen share.

const slot = fields(RuneSlot);

export const BOARD_HEIGHT = 432;

/** The ring of slots at the top of a page; its children lie over it, counted from its centre. */
export function RuneBoard({ bind, children }: Pick<NodeAttributes, "bind" | "children">) {
  return (
    <Picture name="board" of="ui:Rune/texture/board" top={0} width={720} height={BOARD_HEIGHT}>
      <node name="slotNode" bind={bind}>
        <node name="slot" width={112} height={112} scale={0.93} active={false}>
          <RuneSlot />
          <Press click={slot.onClickSlot} />
          <Picture bind={slot.selet} of="ui:Rune/texture/waiting" />
          <node name="bg" width={112} height={112}>
            <Sprite bind={slot.bg} />
          </node>
          <node bind={slot.icon} y={4} scale={0.9} />
          <Picture bind={slot.add} of="ui:Rune/texture/add" />
          <KitSprite bind={slot.lock} of="lock" opacity={170} />
          <Picture bind={slot.selected} of="ui:Rune/texture/picked" />
          <Picture bind={slot.lvBg} of="ui:Rune/texture/level" x={-35} y={38} />
          <Text bind={slot.lv} x={-35} y={38} font="count" size={22} color={colors.brassLight} />
          <node name="redDot" x={40} y={40} width={24} height={24}>
            <RedDot bind={slot.redDot} />
          </node>
        </node>
      </node>
      {children}
    </Picture>
  );
}

interface RuneListProps {
  top: number;
  bottom?: number;
  bind: Bind<QoScrollView<RuneItemData>>;
  bindEmpty: Bind<GameNode>;
  /** What it says while it is empty. */
  children: string;
}

/** Five runes a row, in a well that takes the rest of the page. */
export function RuneList({ top, bottom = 0, bind, bindEmpty, children }: RuneListProps) {
  return (
    <>
      <KitSprite of="well" name="well" width={704} height={300} top={top} bottom={bottom}>
        <EmptyHint bind={bindEmpty} icon="common:icon/rune/rune_2_1_1">
          {children}
        </EmptyHint>
      </KitSprite>
      <List bind={bind} cell="ui:Rune/runeItem" width={680} height={300} top={top + 6} bottom={bottom + 6} />
    </>
  );
}
