import { RedDot } from "#framework";
import type { NodeAttributes } from "#prefab";

interface BadgeProps extends NodeAttributes {
  /** Members of `RedDotType`: it shows while any of them is lit. Without any, code gives them. */
  ids?: number[];
}

/** The red badge, on the upper right corner of the node around it unless it has a place of its own. */
export function Badge({ ids, ...node }: BadgeProps) {
  const corner = node.x === undefined && node.y === undefined ? { right: -6, top: -6 } : {};
  return (
    <node name="redPoint" width={24} height={24} {...corner} {...node}>
      <RedDot types={ids} />
    </node>
  );
}
