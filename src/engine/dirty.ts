import type { GameNode } from "./GameNode";

/** What about a node has changed since the last drawing. Layout and renderer look at the changed nodes only. */
export const Dirty = {
  /** Position, scale or angle. */
  Transform: 1,
  /** Something that a component of the node draws, or the set of its components. */
  Visual: 2,
  /** Children, their order, visibility or layer. */
  Tree: 4,
  /** The size or anchor of the node's `Box`. */
  Size: 8,
} as const;

/**
 * Every changed node once, in order of its first change. It may grow while layout walks it. Not a plain array: an
 * emptied array frees its storage and would be reallocated in every frame.
 */
export const changed: { length: number; [at: number]: GameNode | null } = { length: 0 };

/** Hot. A destroyed node has nothing left to change. */
export function markDirty(node: GameNode, what: number): void {
  if (node._destroyed) return;
  if (node._dirty === 0) changed[changed.length++] = node;
  node._dirty |= what;
}

/** The engine calls this at the end of a frame, after it has been drawn. */
export function clearDirty(): void {
  for (let i = 0; i < changed.length; i++) {
    changed[i]!._dirty = 0;
    changed[i] = null;
  }
  changed.length = 0;
}
