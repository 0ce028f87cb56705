import { queryObjects } from "node:v8";
import { vi } from "vitest";
import { type GameNode, isValid, scenes } from "#engine";
import { EventTrigger, ViewBase, ViewKeys } from "#framework";
import type { OnlineGame } from "../online";

/** Finds what closed screens have left behind. */
export class Leftovers {
  private readonly known = new WeakSet<object>();
  private readonly watched: { name: string; view: WeakRef<ViewBase>; parts: WeakRef<object>[] }[] = [];

  watch(name: string, view: ViewBase): void {
    if (this.known.has(view)) return;
    this.known.add(view);
    this.watched.push({ name, view: new WeakRef(view), parts: [new WeakRef(view.node), new WeakRef(view.viewModel)] });
  }

  /**
   * The closed screens that pile up in memory, after a full collection. A single one may stay, as the last value of a
   * field or in the callback of the socket.
   */
  async retainedScreens(): Promise<string[]> {
    // Spies keep their arguments, and a weak reference holds until the end of the task that used it.
    vi.clearAllMocks();
    await new Promise((turn) => setImmediate(turn));
    queryObjects(Leftovers, { format: "count" });
    const isOpen = (view?: ViewBase) => view !== undefined && isValid(view.node);
    return this.watched
      .filter(({ view, parts }) => !isOpen(view.deref()) && parts.some((part) => part.deref()))
      .map(({ name }) => name)
      .filter((name, index, names) => names.indexOf(name) < index);
  }
}

/** What a lobby at rest holds, however the player came there: listeners by their owner's class, and stray nodes. */
export function census(online: OnlineGame): Record<string, number> {
  const counts: Record<string, number> = { timers: online.game["time"]["waiting"].length };
  const count = (what: string) => {
    counts[what] = (counts[what] ?? 0) + 1;
  };
  for (const [event, owners] of EventTrigger["_subscriptions"]) {
    for (const owner of owners.keys()) count(`${owner.constructor.name} hears ${event}`);
  }
  const lobby = online.screen(ViewKeys.MainUI);
  const visit = (node: GameNode, path: string): void => {
    count(path);
    if (node !== lobby) for (const child of node.children) visit(child, `${path}/${child.name}`);
  };
  visit(scenes.root!, "");
  for (const { node } of lobby.findComponents(ViewBase)) count(`screen ${node.name}`);
  return counts;
}
