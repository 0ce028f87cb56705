import { Box, type GameNode, isReachable, ScrollView, scenes } from "#engine";
import { AutoBattle, Context, QoScrollView, ViewBase, ViewState } from "#framework";
import type { GuidePaths } from "./GuideModel";

/** Every path of `base_guide` begins here. */
export const VIEW_ROOT = "UI/UIViews/";

/** A path segment such as "bagItem#0". */
const LIST_ITEM = /^(.*)#(\d+)$/;
/** The side of the square that stands for a target without a size. */
const SIZELESS_TARGET = 80;

export interface Rect {
  left: number;
  right: number;
  bottom: number;
  top: number;
}

export const centerOf = ({ left, right, bottom, top }: Rect) => ({ x: (left + right) / 2, y: (bottom + top) / 2 });

/** No step shows while the automatic loop is on: its mask would cover the switch, and the next battle would end it. */
export const isAutoBattleOn = (): boolean => Context.getService(AutoBattle)?.enabled ?? false;

/** Describes what the step is still waiting for, if anything. May scroll lists. */
export function getMissingTarget({ viewPath, targetPath }: GuidePaths): string | undefined {
  if (isAutoBattleOn()) return "手动战斗状态";
  if (viewPath) {
    const screen = scenes.at(VIEW_ROOT + viewPath);
    if (!screen?.shown) return `视图: "${viewPath}"`;
    const view = screen.getComponent(ViewBase);
    if (view && view.state !== ViewState.READY) return `视图动画完成: "${viewPath}"`;
  }
  if (!targetPath) return undefined;
  const target = findGuideTarget(VIEW_ROOT + targetPath);
  if (!target?.shown) return `目标节点: "${targetPath}"`;
  // Under a popup or the battle transition the finger would point at something that cannot be tapped.
  const { x, y } = centerOf(getTargetRect(target, scenes.root!));
  return canTapAt(target, x, y) ? undefined : `目标节点: "${targetPath}"`;
}

/** Whether a tap at this point of the world arrives at the target. */
export function canTapAt(target: GameNode, x: number, y: number): boolean {
  return target.shown && (!target.getComponent(Box) || isReachable(target, x, y));
}

/** The node at the path, scrolled into view. */
export function findGuideTarget(fullPath: string): GameNode | null {
  const node = scenes.at(fullPath);
  // The first child of a name may be the hidden template of the others.
  const target = node && (node.active ? node : activeChildrenNamed(node.parent!, node.name)[0]);
  return target ? scrollNativeTargetIntoView(target) : findInList(fullPath);
}

/** The target's bounding box in the coordinates of `space`. */
export function getTargetRect(target: GameNode, space: GameNode): Rect {
  const pointOf = (x: number, y: number) => {
    const world = target.toWorld(x, y, { x: 0, y: 0 });
    return space.toLocal(world.x, world.y, world);
  };
  const box = target.getComponent(Box);
  if (!box) {
    const { x, y } = pointOf(0, 0);
    const half = SIZELESS_TARGET / 2;
    return { left: x - half, right: x + half, bottom: y - half, top: y + half };
  }
  const corners = [0, 1].flatMap((u) =>
    [0, 1].map((v) => pointOf((u - box.anchorX) * box.width, (v - box.anchorY) * box.height)),
  );
  const xs = corners.map(({ x }) => x);
  const ys = corners.map(({ y }) => y);
  return { left: Math.min(...xs), right: Math.max(...xs), bottom: Math.min(...ys), top: Math.max(...ys) };
}

function findInList(fullPath: string): GameNode | null {
  const segments = fullPath.split("/").filter(Boolean);
  const at = segments.findIndex((segment) => LIST_ITEM.test(segment));
  const parent = at < 0 ? null : scenes.at(segments.slice(0, at).join("/"));
  if (!parent) return null;
  const [, name, index] = LIST_ITEM.exec(segments[at])!;
  const item = findItem(parent, name, Number(index));
  const named = item && name && item.name !== name ? item.findByPath(name) : item;
  return named?.findByPath(segments.slice(at + 1).join("/")) ?? null;
}

function findItem(parent: GameNode, name: string, index: number): GameNode | null {
  const list = findUpwards(parent, (node) => node.getComponent(QoScrollView));
  const cell = list?.getItemNodeByIndex(index, "center");
  if (cell) return cell;
  const child: GameNode | undefined = activeChildrenNamed(parent, name)[index];
  return child ? scrollNativeTargetIntoView(child) : null;
}

/** Centres the target vertically in the nearest scroll view that is no list, as far as the content reaches. */
function scrollNativeTargetIntoView(target: GameNode): GameNode {
  const scroll = findUpwards(target, (node) =>
    node.getComponent(QoScrollView) ? null : node.getComponent(ScrollView),
  );
  const area = scroll?.content.parent;
  if (!scroll || !area) return target;
  const { content } = scroll;
  const visible = getTargetRect(area, area);
  const whole = getTargetRect(content, area);
  const toTop = visible.top - whole.top;
  const toBottom = visible.bottom - whole.bottom;
  scroll.stop();
  content.y += clampOrCenter(centerOf(visible).y - centerOf(getTargetRect(target, area)).y, toTop, toBottom);
  return target;
}

/** The middle of the two ends when there is no room between them. */
export function clampOrCenter(value: number, min: number, max: number): number {
  return min > max ? (min + max) / 2 : Math.max(min, Math.min(max, value));
}

const activeChildrenNamed = (parent: GameNode, name: string): GameNode[] =>
  parent.children.filter((child) => child.name === name && child.active);

function findUpwards<T>(from: GameNode, pick: (node: GameNode) => T | null): T | null {
  for (let node: GameNode | null = from; node; node = node.parent) {
    const found = pick(node);
    if (found) return found;
  }
  return null;
}
