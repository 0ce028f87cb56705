import { changed, Dirty } from "../dirty";
import { framePhases } from "../engine";
import type { GameNode } from "../GameNode";
import { Box, resized } from "./Box";
import { StackLayout } from "./StackLayout";

/** Circular size dependencies continue in the next frame. */
const MOST_ROUNDS = 20;

const due: StackLayout[] = [];

/** Settles what has changed since the last frame and whatever follows from that. A still screen costs nothing. */
framePhases.layout = () => {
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
  const changes = node._dirty;
  if ((changes & (Dirty.Tree | Dirty.Visual)) === 0 || node._destroyed) return;
  if ((changes & Dirty.Tree) !== 0) {
    request(node.parent);
    request(node);
  }
  if (node._shown) node.getComponent(Box)?._settle();
}

/** A new size affects the node's own position, its children and its parent's stack layout. */
function spread(box: Box): void {
  box._queued = false;
  const { node } = box;
  if (!node.shown) return;
  box._settle();
  const { children } = node;
  for (let i = 0; i < children.length; i++) {
    const child = children[i]!;
    if (child._shown) child.getComponent(Box)?._settle();
  }
  request(node);
  request(node.parent);
}

function request(node: GameNode | null): void {
  if (node === null || !node.shown) return;
  const stack = node.getComponent(StackLayout);
  if (stack === null || stack._due || !stack.enabled) return;
  stack._due = true;
  due.push(stack);
}

function arrange(stack: StackLayout): void {
  stack._due = false;
  if (!stack._destroyed) stack.arrange();
}
