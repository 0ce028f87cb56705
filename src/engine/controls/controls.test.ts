/*
 * Checks the controls through simulated taps and direct writes, with one shared `log` that records
 * calls in their order. Comparing the whole log proves both who was notified and who was not.
 * Nodes sit on the "UI" scene node with a default box, and a touch aims at a node's world
 * position.
 */
import { beforeEach, expect, test } from "vitest";
import {
  Box,
  Button,
  Component,
  EditBox,
  GameNode,
  keys,
  Label,
  Slider,
  Sprite,
  SpriteFrame,
  scenes,
  Texture,
  Toggle,
  ToggleGroup,
  touches,
} from "..";
import { type HeadlessGame, startHeadless } from "../headless";

let game: HeadlessGame;
let log: string[];

beforeEach(async () => {
  game = await startHeadless();
  log = [];
});

function piece(name: string, parent = scenes.at("UI")!): GameNode {
  const node = new GameNode(name);
  node.ensureComponent(Box);
  parent.add(node);
  return node;
}

function tap(node: GameNode): void {
  touches.press(0, node.worldX, node.worldY);
  touches.release(0, node.worldX, node.worldY);
}

class Page extends Component {
  onTap(_what: unknown, data: unknown): void {
    log.push(`page ${data}`);
  }
  /**
   * Throws on purpose. It stands first in the handler list, so "page 7" in the log proves that the
   * next handler still ran.
   */
  onFault(): void {
    throw new Error("broken handler");
  }
}

test("a button calls its handlers, then the listeners, and shows its state", async () => {
  game.tolerant = true;
  const node = piece("buy");
  const page = scenes.at("UI")!.addComponent(Page);
  const frame = (): SpriteFrame => SpriteFrame.fromTexture(new Texture(8, 8, null));
  const [normal, pressed, disabled] = [frame(), frame(), frame()];
  const sprite = node.addComponent(Sprite);
  sprite.frame = normal;
  const button = node.addComponent(Button);
  Object.assign(button, { pressed, disabled, press: 0.5 });
  button.handlers = [
    { component: page, method: "onFault" },
    { component: page, method: "onTap", data: 7 },
  ];
  button.caption = piece("caption", node);
  // Pushes two entries, so one click leaves three in the log together with the handler's.
  node.on("click", () => log.push("listener", `caption at ${button.caption!.y}`));

  touches.press(0, node.worldX, node.worldY);
  expect(sprite.frame).toBe(pressed);
  await game.run(0.1);
  expect(node.scaleX).toBe(0.5);
  touches.release(0, node.worldX, node.worldY);
  expect(log).toEqual(["page 7", "listener", "caption at 0"]);
  expect(game.errors).toHaveLength(1);
  expect(sprite.frame).toBe(normal);
  await game.run(0.2);
  expect(node.scaleX).toBe(1);

  button.interactable = false;
  tap(node);
  expect(log).toHaveLength(3);
  expect(sprite.frame).toBe(disabled);
  // Cloned while the disabled frame shows; the copy must still find its normal frame once it is
  // interactable.
  const copy = node.clone();
  copy.getComponent(Button)!.interactable = true;
  scenes.at("UI")!.add(copy);
  expect(copy.getComponent(Sprite)!.frame).toBe(normal);
});

test("of a group exactly one toggle is on, whoever changes it", () => {
  const tabs = new GameNode("tabs");
  tabs.ensureComponent(Box);
  const group = tabs.addComponent(ToggleGroup);
  const toggles = [0, 1, 2].map((place) => {
    const node = piece(`tab${place}`, tabs);
    // Boxes are 100 wide by default, so the tabs stand side by side and a tap meets just one.
    node.x = place * 100;
    const toggle = node.addComponent(Toggle);
    toggle.mark = piece("mark", node);
    toggle.changed.on(() => log.push(`${place} ${toggle.checked ? "on" : "off"}`));
    return toggle;
  });
  group.checked.on((toggle) => log.push(`chosen ${group.toggles.indexOf(toggle)}`));
  // Added only when complete: on loading, the group checks its first toggle through `_mark`, which
  // notifies nobody, so the log stays empty.
  scenes.at("UI")!.add(tabs);
  const on = (): boolean[] => toggles.map((toggle) => toggle.checked && toggle.mark!.active);
  expect(on()).toEqual([true, false, false]);
  expect(log).toEqual([]);

  tap(toggles[2]!.node);
  toggles[1]!.checked = true;
  expect(log).toEqual(["0 off", "2 on", "chosen 2", "2 off", "1 on", "chosen 1"]);

  // A group ignores switching off the toggle that is on, by tap or by code, or none would be left
  // on.
  tap(toggles[1]!.node);
  toggles[1]!.checked = false;
  expect(on()).toEqual([false, true, false]);
  expect(log).toHaveLength(6);

  // A listener that switches to another toggle, and a toggle that is added already checked.
  toggles[1]!.changed.on(() => (toggles[0]!.checked = true));
  // Toggle 1 goes off and its listener picks toggle 0 while this choice is still being announced.
  // `_choose` then finds toggle 2 off again and stays silent about it.
  toggles[2]!.checked = true;
  expect(on()).toEqual([true, false, false]);
  const late = new GameNode("late").addComponent(Toggle);
  // Without a parent there is no group to ask, so this takes effect directly. On joining,
  // `_leaveOnly` switches toggle 0 off.
  late.checked = true;
  tabs.add(late.node);
  expect([...on(), late.checked]).toEqual([false, false, false, true]);
});

test("a slider tells what a finger does, not what code does", () => {
  const slider = piece("volume").addComponent(Slider);
  slider.handle = piece("handle", slider.node);
  slider.slid.on(() => log.push(`${slider.progress}`));
  slider.progress = 0.5;
  const { worldX: x, worldY: y } = slider.node;
  // 25 / 100 + 0.5 = 0.75. The next move changes only y and emits nothing; the last gives 5.5,
  // clamped to 1.
  touches.press(0, x + 25, y);
  touches.move(0, x + 25, y + 3);
  touches.move(0, x + 500, y);
  expect(log).toEqual(["0.75", "1"]);
  expect(slider.handle.x).toBe(50);
});

test("an edit box tells when the player is done, and keeps keys to itself meanwhile", () => {
  const box = piece("name").addComponent(EditBox);
  const label = piece("label", box.node).addComponent(Label);
  // Set before the placeholder, because a change of `label` itself does not redraw, while one of
  // `placeholder` or `text` does.
  box.label = label;
  box.maxLength = 3;
  box.placeholder = "输入角色昵称";
  box.ended.on(() => log.push(box.text));
  keys.down.on((key) => log.push(key));
  expect(label.text).toBe("输入角色昵称");

  // Four characters despite the limit of 3: only `finish` shortens a text.
  box.text = "code";
  tap(box.node);
  keys.press("Escape");
  expect(log).toEqual([]);
  // The limit counts code points, so the emoji is one character and is not cut in half. Focus ends
  // before `ended` is emitted, and the next Escape reaches the listener.
  box.finish("余火😀人间");
  keys.press("Escape");
  expect(log).toEqual(["余火😀", "Escape"]);
  expect(label.text).toBe("余火😀");
  // `keys` is shared by the tests, so the listener must not outlive this one.
  keys.down.clear();
});
