import { Box, GameNode, Mask, type Prefab, scenes } from "#engine";
import { QoScrollView } from "#framework";

/** For tests and benchmarks: an empty list in the middle of the screen, as prefabs build it. */
export function makeTestList<T extends object>(cell: Prefab, width: number, height: number): QoScrollView<T> {
  const node = new GameNode("list");
  const view = new GameNode("view");
  const content = new GameNode("content");
  node.add(view);
  view.add(content);
  view.addComponent(Mask);
  for (const part of [node, view]) part.ensureComponent(Box).setSize(width, height);
  content.ensureComponent(Box).anchorY = 1;
  const list = node.addComponent(QoScrollView<T>);
  list.content = content;
  list.maskTran = view.ensureComponent(Box);
  list.itemPrefab = cell;
  scenes.at("UI")!.add(node);
  return list;
}
