import { Canvas, scenes } from "#engine";

/** The canvas of the running scene, on a direct child of its root. */
export function findCanvas(): Canvas | null {
  return scenes.root?.children.find((node) => node.getComponent(Canvas))?.getComponent(Canvas) ?? null;
}
