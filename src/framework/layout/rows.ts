import type { Component, GameNode } from "#engine";

/**
 * Shows one row for each entry. The first child of `container` is the template and stays hidden; the rows are copies of
 * it, made as needed. Surplus rows are hidden and reused, so `draw` must set everything that varies.
 */
export function fillRows<T>(
  container: GameNode,
  entries: readonly T[],
  draw: (row: GameNode, entry: T, index: number) => void,
): void {
  const { children } = container;
  const [template] = children;
  if (!template) throw new Error(`"${container.name}" has no template row`);
  template.active = false;
  for (let missing = entries.length + 1 - children.length; missing > 0; missing--) container.add(template.clone());
  children.slice(1).forEach((row, index) => {
    row.active = index < entries.length;
    if (row.active) draw(row, entries[index], index);
  });
}

/** `fillRows` for a template that carries a component of class `type`, whose `init` draws one entry. */
export function fillItems<T>(
  container: GameNode,
  type: new () => Component & { init(entry: T): unknown },
  entries: readonly NoInfer<T>[],
): void {
  fillRows(container, entries, (row, entry) => row.getComponent(type)!.init(entry));
}
