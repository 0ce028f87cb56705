import {
  assets,
  Box,
  GameNode,
  type Kind,
  Label,
  Skeleton,
  type SkeletonData,
  Sprite,
  type SpriteFrame,
} from "#engine";
import type { SkeletonPicture } from "#engine/animation/SkeletonPicture";
import { itemIcons } from "./itemIcons";

/** Something to look at, around its own middle. */
export interface Subject {
  caption: string;
  node: GameNode;
  width: number;
  height: number;
}

interface Screen {
  width: number;
  height: number;
  /** Pass before the picture is taken. */
  seconds: number;
}

/** A hero fits in at half his size, as he stands in battle; larger figures are shown smaller. */
const FIGURE = { width: 260, height: 320, scale: 0.5 };
const STRIP = 8;

/**
 * What an address shows: "ui:Login/LoginView", "common:icon/gem/" (all pictures of a folder), "kit", "items",
 * "battle:spine/role/juese001/skeleton" (its clips), "...#run" (one clip in steps) or "...#run@0.3".
 */
export async function subjectsAt(address: string, screen: Screen): Promise<Subject[]> {
  if (address === "kit") return subjectsAt("develop:kitSheet", screen);
  if (address === "items") return itemIcons();
  const [bundleName, rest] = split(address, ":");
  const [path, clip] = split(rest, "#");
  const bundle = await assets.loadBundle(bundleName);
  const load = <K extends Kind>(kind: K) => bundle.load(path, kind).catch(missing);
  if (path === "" || path.endsWith("/")) {
    return (await bundle.loadFolder(path, "spriteFrame")).map(pictureOf);
  }
  const prefab = await load("prefab");
  if (prefab) {
    const fills = prefab.file.components?.some((component) => component.class === "Widget") ?? false;
    const { width, height } = fills ? screen : prefab;
    return [{ caption: nameOf(path), node: prefab.create(), width, height }];
  }
  const skeleton = await load("skeleton");
  if (skeleton) return figures(skeleton, clip, screen.seconds);
  const frame = await load("spriteFrame");
  if (!frame) throw new Error(`There is no prefab, skeleton or picture at ${address}`);
  return [pictureOf(frame)];
}

function pictureOf(frame: SpriteFrame): Subject {
  const { name, width, height } = frame;
  const node = new GameNode(name);
  node.addComponent(Sprite).frame = frame;
  node.ensureComponent(Box).setSize(width, height);
  return { caption: name, node, width, height };
}

/** Every clip in the middle of its way, one clip in equal steps, or one moment of it. */
function figures(data: SkeletonData, clip: string, seconds: number): Subject[] {
  const [name, moment] = split(clip, "@");
  if (name === "") return data.animations.map(({ name, duration }) => figure(data, name, duration / 2, seconds));
  const animation = data.animations.find((animation) => animation.name === name);
  if (!animation)
    throw new Error(`${data.name} has no clip "${name}", only ${data.animations.map((a) => a.name).join(", ")}`);
  if (moment !== "") return [figure(data, name, Number(moment), seconds)];
  return Array.from({ length: STRIP }, (_, i) => figure(data, name, (animation.duration * i) / (STRIP - 1), seconds));
}

function figure(data: SkeletonData, name: string, moment: number, seconds: number): Subject {
  const node = new GameNode(name);
  const inner = new GameNode("figure");
  const skeleton = inner.addComponent(Skeleton);
  skeleton.data = data;
  skeleton.play(name, false);
  skeleton.timeScale = moment / seconds;
  fitIn(inner, skeleton.picture!);
  node.add(inner);
  const [, model] = data.id.split("/").reverse();
  return { caption: `${model} ${name} ${moment.toFixed(2)}`, node, width: FIGURE.width, height: FIGURE.height };
}

/** Makes a figure as large as it may be, its feet at the lower edge. */
function fitIn(node: GameNode, { count, matrices }: SkeletonPicture): void {
  let [left, right, top] = [0, 0, 0];
  for (let m = 0; m < count * 6; m += 6) {
    const [a, b, c, d, x, y] = matrices.subarray(m, m + 6) as unknown as [
      number,
      number,
      number,
      number,
      number,
      number,
    ];
    left = Math.min(left, x, x + a, x + c, x + a + c);
    right = Math.max(right, x, x + a, x + c, x + a + c);
    top = Math.max(top, y, y + b, y + d, y + b + d);
  }
  const scale = Math.min(FIGURE.scale, FIGURE.width / (right - left), FIGURE.height / top);
  node.scaleX = scale;
  node.scaleY = scale;
  node.x = (-(left + right) / 2) * scale;
  node.y = -FIGURE.height / 2;
}

/** Many prefabs are called just "prefab" or "animation"; their folder tells more. */
function nameOf(path: string): string {
  const [name = "", folder = ""] = path.split("/").reverse();
  return folder !== "" && /^[a-z]+$/.test(name) ? `${folder}/${name}` : name;
}

export function caption(text: string): GameNode {
  const node = new GameNode("caption");
  const label = node.addComponent(Label);
  label.fontSize = 16;
  label.text = text;
  return node;
}

function split(text: string, sign: string): [string, string] {
  const at = text.indexOf(sign);
  return at < 0 ? [text, ""] : [text.slice(0, at), text.slice(at + sign.length)];
}

/** A gap in a bundle is no failure here; anything else is. */
function missing(error: Error): null {
  if (error.cause !== undefined) throw error;
  return null;
}
