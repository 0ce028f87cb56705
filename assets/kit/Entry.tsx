import { Sprite } from "#engine";
import type { Method, NodeAttributes } from "#prefab";
import { Badge } from "./Badge";
import { Press } from "./Button";
import { Picture, piece } from "./Picture";
import { Text } from "./Text";

interface EntryProps extends Omit<NodeAttributes, "children"> {
  /** Address of its icon. */
  icon: string;
  click?: Method;
  badge?: number[];
  children: string;
}

/** The entry button of a feature: a medal with an icon, and its name below. */
export function Entry({ icon, click, badge, children, ...node }: EntryProps) {
  return (
    <node width={88} height={88} {...node}>
      <Sprite frame={piece("medal")} />
      <Press click={click} />
      <Picture name="icon" of={icon} width={60} height={60} />
      <Text name="Label" y={-58} size={children.length > 4 ? 22 : 24} bold on="scenery">
        {children}
      </Text>
      {badge && <Badge ids={badge} x={34} y={32} />}
    </node>
  );
}
