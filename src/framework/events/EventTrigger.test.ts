/*
 * Checks the order in which the event bus runs handlers, and what happens when targets end,
 * subscriptions change or handlers fail during a dispatch. Most tests subscribe methods of two
 * `Listener` objects that write to one shared `calls` array, so its content shows which handlers
 * ran, on which target and in what order.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Box, GameNode } from "#engine";
import { EventTrigger } from "./EventTrigger";
import { GameEvent } from "./GameEvent";

afterEach(() => {
  // Subscriptions are static and would otherwise leak from one test into the next.
  EventTrigger.offAll();
  vi.restoreAllMocks();
});

class Listener {
  calls: string[];
  name: string;
  constructor(name: string, calls: string[]) {
    this.name = name;
    this.calls = calls;
  }
  first() {
    this.calls.push(`${this.name}.first`);
  }
  second() {
    this.calls.push(`${this.name}.second`);
  }
  /**
   * Subscribing replaces this on the instance with a wrapper that ends the subscriptions and then
   * calls it with the same arguments.
   */
  onDestroy(...args: unknown[]) {
    this.calls.push(`${this.name} gone ${args.join()}`);
  }
}

function listeners() {
  const calls: string[] = [];
  return { calls, a: new Listener("a", calls), b: new Listener("b", calls) };
}

test("runs handlers target by target, each once and on its own target", () => {
  const { calls, a, b } = listeners();
  EventTrigger.on(GameEvent.ItemListUpdate, a.first, a);
  EventTrigger.on(GameEvent.ItemListUpdate, b.first, b);
  EventTrigger.on(GameEvent.ItemListUpdate, a.second, a);
  // Handlers are kept in a set per target, so this repeat adds nothing, and `a.second` runs before
  // `b.first` although it was subscribed later.
  EventTrigger.on(GameEvent.ItemListUpdate, a.first, a);
  EventTrigger.dispatch(GameEvent.ItemListUpdate);
  expect(calls).toEqual(["a.first", "a.second", "b.first"]);
});

test("a target's end ends its subscriptions, also in a dispatch under way", () => {
  const { calls, a, b } = listeners();
  const ending = {
    end() {
      // Calling the patched method by hand ends both of b's subscriptions, also the one to the
      // other event. The dispatch still holds b's handlers in its copy, but they are marked as
      // ended and skipped.
      b.onDestroy("at", "once");
      // Ends the target whose handler is running, so its own `late` is skipped too.
      ending.destroy();
    },
    late: () => calls.push("late"),
    destroy() {},
  };
  EventTrigger.on(GameEvent.ItemListUpdate, a.first, a);
  EventTrigger.on(GameEvent.ItemListUpdate, ending.end, ending);
  EventTrigger.on(GameEvent.ItemListUpdate, ending.late, ending);
  EventTrigger.on(GameEvent.ItemListUpdate, b.first, b);
  EventTrigger.on(GameEvent.EquipListUpdate, b.second, b);
  EventTrigger.dispatch(GameEvent.ItemListUpdate);
  EventTrigger.dispatch(GameEvent.EquipListUpdate);
  expect(calls).toEqual(["a.first", "b gone at,once"]);
});

test("a component that ended without ever having been shown hears nothing more", () => {
  const heard = vi.fn();
  const neverShown = new GameNode("page").ensureComponent(Box);
  EventTrigger.on(GameEvent.ItemListUpdate, heard, neverShown);
  // The component's own `onDestroy` doesn't run here, so the validity check in `dispatch` has to
  // keep the handler silent.
  neverShown.node.destroy();
  EventTrigger.dispatch(GameEvent.ItemListUpdate);
  expect(heard).not.toHaveBeenCalled();
});

test("changes during a dispatch reach targets whose turn has not come", () => {
  const { calls, a, b } = listeners();
  const changing = {
    change() {
      // Added before `b.first` is removed, so b's handler set never becomes empty. The dispatch
      // holds that same set and reads it at b's turn, when it contains just `b.second`.
      EventTrigger.on(GameEvent.ItemListUpdate, b.second, b);
      EventTrigger.off(GameEvent.ItemListUpdate, b.first, b);
      // a is a new target, and the list of targets was copied when the dispatch began, so a has no
      // turn in it.
      EventTrigger.on(GameEvent.ItemListUpdate, a.first, a);
      EventTrigger.off(GameEvent.ItemListUpdate, changing.change, changing);
      // `next` still runs: the handlers of the current target were copied at the start of its
      // turn, and `off`, unlike the end of a target, doesn't mark them as ended.
      EventTrigger.off(GameEvent.ItemListUpdate, changing.next, changing);
    },
    next: () => calls.push("next"),
    destroy() {},
  };
  EventTrigger.on(GameEvent.ItemListUpdate, changing.change, changing);
  EventTrigger.on(GameEvent.ItemListUpdate, changing.next, changing);
  EventTrigger.on(GameEvent.ItemListUpdate, b.first, b);
  EventTrigger.dispatch(GameEvent.ItemListUpdate);
  expect(calls).toEqual(["next", "b.second"]);
});

test("a failing handler is logged and the others still run", () => {
  const { calls, a, b } = listeners();
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  a.first = () => {
    throw new Error("broken");
  };
  EventTrigger.on("OnProtoMessage", a.first, a);
  EventTrigger.on("OnProtoMessage", b.first, b);
  // Refused with a log entry at registration, before the dispatch, so its message comes first
  // below.
  EventTrigger.on("OnProtoMessage", undefined as never, b);
  EventTrigger.dispatch("OnProtoMessage", 10001, {}, 0);
  expect(calls).toEqual(["b.first"]);
  expect(error.mock.calls.map((call) => call[0])).toEqual([
    "[EventTrigger] handler must be function when register OnProtoMessage",
    '[EventTrigger] handler error on "OnProtoMessage":',
  ]);
});

test("a target without an end is warned about once", () => {
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  const target = {};
  EventTrigger.on(GameEvent.ItemListUpdate, () => {}, target);
  // Another event means a new handler set and another attempt to hook the target; the flag left on
  // it prevents a second warning.
  EventTrigger.on(GameEvent.EquipListUpdate, () => {}, target);
  expect(warn).toHaveBeenCalledTimes(1);
});
