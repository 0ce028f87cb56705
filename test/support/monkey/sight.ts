import {
  Box,
  EditBox,
  type GameNode,
  isValid,
  Label,
  type Point,
  RichText,
  ScrollView,
  Slider,
  scenes,
  view,
} from "#engine";
import { findTarget } from "#engine/touch/hit";
import { TouchTarget } from "#engine/touch/TouchTarget";
import { Context, type UIKey, ViewBase, ViewKeys, ViewService } from "#framework";

export type ScreenName = keyof typeof ViewKeys;

export const SCREEN_NAMES = Object.keys(ViewKeys) as ScreenName[];
const NAMES_BY_KEY = new Map<UIKey, ScreenName>(SCREEN_NAMES.map((name) => [ViewKeys[name], name]));

/** Part of the path of the flying chest, which comes and goes by the clock. */
export const FLYING_CHEST = "/topNode/box";

/** Something that a finger can reach right now. */
export interface Target extends Point {
  node: GameNode;
  /** The path from its screen, which the cells of a list share. */
  path: string;
}

/** Where a box is tried, from its lower left corner: a mask is free only at its edges. */
const SPOTS = [
  [0.5, 0.5],
  [0.5, 0.02],
  [0.5, 0.98],
  [0.1, 0.5],
  [0.9, 0.5],
] as const;

export function openScreens(): ScreenName[] {
  return Context.requireService(ViewService)
    ["_viewCaches"].filter(({ view }) => isValid(view.node))
    .map(({ key }) => NAMES_BY_KEY.get(key)!);
}

/** Every node that takes touches and is neither covered, clipped nor off the display. */
export function reachableTargets(): Target[] {
  const targets: Target[] = [];
  const visit = (node: GameNode, parentPath: string): void => {
    if (!node.active) return;
    const path = node.getComponent(ViewBase) ? node.name : `${parentPath}/${node.name}`;
    const spot = takesTouches(node) && freeSpotOf(node);
    if (spot) targets.push({ node, path, ...spot });
    for (const child of node.children) visit(child, path);
  };
  visit(scenes.root!, "");
  return targets;
}

/** The path and the text of everything that is shown at and below `root`, but not at and below the `skipped`. */
export function shownBelow(
  root: GameNode,
  skipped: readonly GameNode[] = [],
  path = root.name,
): { path: string; text: string }[] {
  if (!root.active || skipped.includes(root)) return [];
  const text = (root.getComponent(Label) ?? root.getComponent(RichText))?.text ?? "";
  return [{ path, text }, ...root.children.flatMap((child) => shownBelow(child, skipped, `${path}/${child.name}`))];
}

export const editBoxOf = ({ node }: Target): EditBox | null => node.getComponent(EditBox);

export function isDraggable({ node }: Target): boolean {
  return Boolean(node.getComponent(ScrollView) ?? node.getComponent(Slider));
}

function takesTouches(node: GameNode): boolean {
  return Boolean(node._touches?.any) || node.getComponent(TouchTarget)?.enabled === true;
}

function freeSpotOf(node: GameNode): Point | null {
  const box = node.getComponent(Box);
  if (!box) return null;
  for (const [across, up] of SPOTS) {
    const spot = { x: 0, y: 0 };
    node.toWorld((across - box.anchorX) * box.width, (up - box.anchorY) * box.height, spot);
    const isOnDisplay = spot.x >= 0 && spot.x <= view.width && spot.y >= 0 && spot.y <= view.height;
    if (isOnDisplay && findTarget(spot.x, spot.y) === node) return spot;
  }
  return null;
}
