/*
 * Gives the gem screens a row of sockets and a hint for an empty bag. The row holds a single
 * hidden socket whose pictures, texts, badge and click are bound to the `GemSocket` on it, so
 * copies of that node bring their own wiring along.
 */
import { type GameNode, StackLayout } from "#engine";
import { type Bind, fields, type NodeAttributes } from "#prefab";
import { BareIcon } from "#screens/gem/inlay/BareIcon";
import { GemSocket } from "#screens/gem/inlay/GemSocket";
import { Badge } from "./Badge";
import { Press } from "./Button";
import { EmptyHint } from "./EmptyHint";
import { Picture } from "./Picture";
import { Text } from "./Text";

// What the gem screens share.

const socket = fields(GemSocket);
/**
 * Only sets the width of the row; it makes no sockets.
 */
const SOCKETS = 5;
const SIZE = 104;

/** The sockets of one part in a row; code makes them from the hidden first child. */
export function Sockets({ gap, ...node }: NodeAttributes & { gap: number }) {
  // With a gap of 10 the row is 5 * 114 - 10 = 560 wide, since the last socket has no gap after
  // it.
  return (
    <node name="posInfo" width={SOCKETS * (SIZE + gap) - gap} height={SIZE} {...node}>
      <StackLayout direction="row" gapX={gap} />
      <node name="gemItem" width={SIZE} height={SIZE} active={false}>
        <GemSocket />
        <Press click={socket.onClick} />
        <Picture name="setting" of="ui:Gem/texture/socket" width={SIZE} height={SIZE} />
        <node name="icon" y={4}>
          <BareIcon bind={socket.icon} />
        </node>
        <Text bind={socket.gemName} y={-38} width={SIZE - 4} height={28} size={22} bold on="scenery" />
        <Picture name="lock" bindSprite={socket.lock} of="common:texture/icon_suoding" />
        <Badge bind={socket.redPoint} />
      </node>
    </node>
  );
}

/** Shown in a bag without gems. */
export function NoGems({ bind, ...node }: NodeAttributes & { bind: Bind<GameNode> }) {
  // The hint starts inactive, so `bind` gives code the node that it must switch on. An `icon` is
  // fixed here because the attributes of a node have none.
  return (
    <EmptyHint bind={bind} icon="common:icon/sign/gem" {...node}>
      暂无宝石，可在商城抽取
    </EmptyHint>
  );
}
