import type { NodeAttributes } from "#prefab";
import { Picture } from "./Picture";
import { colors } from "./palette";
import { Text } from "./Text";

interface EmptyHintProps extends Omit<NodeAttributes, "children"> {
  /** Address of a faint icon above the text, where there is room. */
  icon?: string;
  children: string;
}

/** What an empty list says. It is hidden until code shows it. */
export function EmptyHint({ icon, children, ...node }: EmptyHintProps) {
  return (
    <node active={false} {...node}>
      {icon !== undefined && <Picture name="icon" of={icon} y={34} width={88} height={88} opacity={90} />}
      <Text y={icon ? -42 : 0} size={26} color={colors.boneDim}>
        {children}
      </Text>
    </node>
  );
}
