/*
 * Compiles small JSX trees with `compilePrefab` and compares the result, or the error message,
 * with what is expected. The classes are registered while the module loads, before any test runs,
 * because creating an element of an unregistered class already throws. `view` supplies the tokens
 * that stand for fields and methods of `Screen`, both for binding and for handlers.
 */
import { expect, test } from "vitest";
import { Component, type GameNode, registerComponent } from "#engine";
import { asset, call, fields, picture } from ".";
import { compilePrefab } from "./compile";

class Caption extends Component {
  text = "";
  icon: unknown = null;
}
class Press extends Component {
  handlers: { component: Component; method: string; data?: string }[] = [];
}
class Screen extends Component {
  title: Caption | null = null;
  cells: GameNode[] = [];
  _safe = false;
  /**
   * `safe` is not among the registered fields but `_safe` is, so `<Screen safe />` comes out as
   * `_safe: true`.
   */
  set safe(value: boolean) {
    this._safe = value;
  }
  onClose(): void {}
}
class Unknown extends Component {}
registerComponent("Caption", Caption, ["text", "icon"]);
registerComponent("Press", Press, ["handlers"]);
registerComponent("Screen", Screen, ["title", "cells", "_safe"]);

const view = fields(Screen);

/**
 * Runs as soon as its element is created, so only the `<node>` it returns reaches the compiler.
 * The explicit name wins over the one from the binding, which would be `cells` for both.
 */
function Cell({ index }: { index: number }) {
  return <node bind={view.cells[index]} name={`cell${index}`} />;
}

test("elements become the tree that the engine reads, with ids only where something points to", () => {
  const tree = (
    <node name="ignored" layer={2}>
      <Screen safe />
      <node x={4} scale={0.5} width={10}>
        <Caption bind={view.title} icon={asset("texture/a", "clip")}>
          {3} 个
        </Caption>
      </node>
      <node name="close" left={0}>
        <Press handlers={[view.onClose, call(view.onClose, "all")]} />
      </node>
      {[0, 1].map((index) => (
        <Cell index={index} />
      ))}
      <prefab of="common:prefab/redDot" name="dot" />
    </node>
  );
  // Ids are given out while references are resolved, fields before methods: the title's node gets
  // 1, the cells 2 and 3, and the root gets 4 because only the handlers point to it.
  const owner = { component: 4, class: "Screen" };
  expect(compilePrefab(tree, "ui:Bag/BagView")).toEqual({
    id: 4,
    name: "BagView",
    layer: 2,
    components: [
      { class: "Screen", _safe: true, title: { component: 1, class: "Caption" }, cells: [{ node: 2 }, { node: 3 }] },
    ],
    children: [
      {
        id: 1,
        name: "title",
        layer: 2,
        x: 4,
        scaleX: 0.5,
        scaleY: 0.5,
        components: [
          { class: "Box", width: 10 },
          { class: "Caption", text: "3 个", icon: { asset: "ui:Bag/texture/a", kind: "clip" } },
        ],
      },
      {
        name: "close",
        layer: 2,
        components: [
          { class: "Widget", alignLeft: true, left: 0 },
          {
            class: "Press",
            handlers: [
              { component: owner, method: "onClose" },
              { component: owner, method: "onClose", data: "all" },
            ],
          },
        ],
      },
      { id: 2, name: "cell0", layer: 2 },
      { id: 3, name: "cell1", layer: 2 },
      { name: "dot", layer: 2, prefab: "common:prefab/redDot" },
    ],
  });
});

test("what the engine would drop in silence is an error", () => {
  // The tree is made inside the callback, so an error thrown while an element is created, as for
  // `Unknown`, also reaches `toThrow`.
  const compile = (make: () => ReturnType<typeof Cell>) => () => compilePrefab(make, "ui:a");
  expect(compile(() => <node>{<Unknown />}</node>)).toThrow("Unknown is not registered");
  expect(compile(() => <node bind={view.title as never} />)).toThrow("no Screen to take Screen.title");
  expect(
    compile(() => (
      <node>
        <Screen enabled={false} />
        <Caption bind={view.title}>a</Caption>
        <Caption bind={view.title}>b</Caption>
      </node>
    )),
  ).toThrow("Screen.title is filled twice");
  // `picture` is passed without being called, and a function has no stored form.
  expect(compile(() => <node>{<Caption icon={picture} />}</node>)).toThrow("Caption.icon");
});

test("a stored field without a default must be bound, and a list must have no gap", () => {
  class Card extends Component {
    /**
     * Required, because a new `Card` holds undefined here. `hint` starts as null and may stay
     * unbound.
     */
    icon!: GameNode;
    hint: GameNode | null = null;
    stars: GameNode[] = [];
  }
  registerComponent("Card", Card, ["icon", "hint", "stars"]);
  // Binding only `stars[1]` leaves index 0 as a hole in the list, which is reported along with
  // `icon`.
  const tree = (
    <node>
      <Card />
      <node bind={fields(Card).stars[1]} />
    </node>
  );
  expect(() => compilePrefab(tree, "ui:a")).toThrow("nothing is bound to Card.icon, Card.stars[0]");
});
