import type { GameNode, Point } from "../GameNode";
import { Box } from "../layout/Box";
import { canvases } from "../layout/Canvas";
import { Mask } from "../layout/Mask";
import { TouchTarget } from "./TouchTarget";

const local: Point = { x: 0, y: 0 };

/** Whether a point of the world lies on the node's box. */
export function isOver(node: GameNode, x: number, y: number): boolean {
  const box = node.getComponent(Box);
  // A node without extent would map every point to its own.
  if (box === null || node.worldScaleX === 0 || node.worldScaleY === 0) return false;
  node.toLocal(x, y, local);
  return box.contains(local.x, local.y);
}

/** Whether a touch at this point would reach a listener on the node: nothing in front of it intercepts it. */
export function isReachable(node: GameNode, x: number, y: number): boolean {
  let hit = findTarget(x, y, node);
  while (hit !== null && hit !== node) hit = hit.parent;
  return hit === node;
}

/**
 * The front-most node that takes a touch at this point.
 * @param listening counts as taking touches, with or without listeners
 */
export function findTarget(x: number, y: number, listening?: GameNode): GameNode | null {
  for (let i = canvases.length - 1; i >= 0; i--) {
    const { node } = canvases[i]!;
    const target = node.shown ? findBelow(node, x, y, listening) : null;
    if (target) return target;
  }
  return null;
}

function findBelow(node: GameNode, x: number, y: number, listening?: GameNode): GameNode | null {
  if (!node.active) return null;
  if (!isClipped(node, x, y)) {
    for (let i = node.children.length - 1; i >= 0; i--) {
      const target = findBelow(node.children[i]!, x, y, listening);
      if (target) return target;
    }
  }
  return (node === listening || takesTouches(node)) && isOver(node, x, y) ? node : null;
}

function isClipped(node: GameNode, x: number, y: number): boolean {
  return node.getComponent(Mask)?.enabled === true && !isOver(node, x, y);
}

function takesTouches(node: GameNode): boolean {
  if (node._touches?.any) return true;
  for (const component of node._components) if (component instanceof TouchTarget && component.enabled) return true;
  return false;
}
