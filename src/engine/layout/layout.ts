import { Change, changed } from "../changes";
import { stages } from "../engine";
import type { GameNode } from "../GameNode";
import { Arranger } from "./Arranger";
import { Box, resized } from "./Box";

/** Sizes that depend on each other in a circle go on in the next frame. */
const MOST_ROUNDS = 20;

const due: Arranger[] = [];

/** Settles what has changed since the last frame and whatever follows from that. A still screen costs nothing. */
stages.layout = () => {
  let seen = 0;
  for (let round = 0; round < MOST_ROUNDS; round++) {
    if (seen === changed.length && resized.length === 0 && due.length === 0) return;
    for (; seen < changed.length; seen++) settle(changed[seen]!);
    drain(resized, spread);
    drain(due, arrange);
  }
};

/** What is added meanwhile waits for the next round. */
function drain<T>(list: T[], fn: (entry: T) => void): void {
  const count = list.length;
  for (let i = 0; i < count; i++) fn(list[i]!);
  list.copyWithin(0, count);
  list.length -= count;
}

function settle(node: GameNode): void {
  const changes = node._changes;
  if ((changes & (Change.Tree | Change.Look)) === 0 || node._destroyed) return;
  if ((changes & Change.Tree) !== 0) {
    request(node.parent);
    request(node);
  }
  if (node._shown) node.get(Box)?._settle();
}

/** A new size concerns the node's own place, its children and the list that it stands in. */
function spread(box: Box): void {
  box._queued = false;
  const { node } = box;
  if (!node.shown) return;
  box._settle();
  const { children } = node;
  for (let i = 0; i < children.length; i++) {
    const child = children[i]!;
    if (child._shown) child.get(Box)?._settle();
  }
  request(node);
  request(node.parent);
}

function request(node: GameNode | null): void {
  if (node === null || !node.shown) return;
  const arranger = node.get(Arranger);
  if (arranger === null || arranger._due || !arranger.enabled) return;
  arranger._due = true;
  due.push(arranger);
}

function arrange(arranger: Arranger): void {
  arranger._due = false;
  if (!arranger._destroyed) arranger.arrange();
}
