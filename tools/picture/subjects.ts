import { assets, Box, GameNode, type Kind, Label, Skeleton, type SkeletonData, Sprite } from "../../src/engine";

/** Something to look at, around its own middle. */
export interface Subject {
  caption: string;
  node: GameNode;
  width: number;
  height: number;
}

const FIGURE = { width: 260, height: 340, feet: -140, scale: 0.5 };
const STRIP = 8;

/**
 * What an address shows: "ui:Role/prefab/BagView", "common:icon/gem/" (all pictures of a folder), "kit",
 * "battle:spine/role/juese001/skeleton" (its clips), "...#run" (one clip in steps) or "...#run@0.3".
 */
export async function subjectsAt(address: string, screen: { width: number; height: number }): Promise<Subject[]> {
  if (address === "kit") return subjectsAt("resources:kit/", screen);
  const [bundleName, rest] = split(address, ":");
  const [path, clip] = split(rest, "#");
  const bundle = await assets.loadBundle(bundleName);
  const load = <K extends Kind>(kind: K) => bundle.load(path, kind).catch(missing);
  if (path === "" || path.endsWith("/")) {
    const frames = await bundle.loadFolder(path, "spriteFrame");
    return frames.map((frame) => {
      const node = new GameNode(frame.name);
      node.put(Sprite).frame = frame;
      node.need(Box).setSize(frame.width, frame.height);
      return { caption: frame.name, node, width: frame.width, height: frame.height };
    });
  }
  const prefab = await load("prefab");
  if (prefab) {
    const fills = prefab.file.components?.some((component) => component.class === "Widget") ?? false;
    const { width, height } = fills ? screen : prefab;
    return [{ caption: prefab.name, node: prefab.create(), width, height }];
  }
  const skeleton = await load("skeleton");
  if (skeleton) return figures(skeleton, clip);
  const frame = await load("spriteFrame");
  if (!frame) throw new Error(`There is no prefab, skeleton or picture at ${address}`);
  const node = new GameNode(frame.name);
  node.put(Sprite).frame = frame;
  node.need(Box).setSize(frame.width, frame.height);
  return [{ caption: frame.name, node, width: frame.width, height: frame.height }];
}

/** Every clip in the middle of its way, one clip in equal steps, or one moment of it. */
function figures(data: SkeletonData, clip: string): Subject[] {
  const [name, moment] = split(clip, "@");
  if (name === "") return data.animations.map(({ name, duration }) => figure(data, name, duration / 2));
  const animation = data.animations.find((animation) => animation.name === name);
  if (!animation)
    throw new Error(`${data.name} has no clip "${name}", only ${data.animations.map((a) => a.name).join(", ")}`);
  if (moment !== "") return [figure(data, name, Number(moment))];
  return Array.from({ length: STRIP }, (_, i) => figure(data, name, (animation.duration * i) / (STRIP - 1)));
}

function figure(data: SkeletonData, name: string, moment: number): Subject {
  const node = new GameNode(name);
  const inner = new GameNode("figure");
  inner.y = FIGURE.feet;
  inner.scaleX = FIGURE.scale;
  inner.scaleY = FIGURE.scale;
  const skeleton = inner.put(Skeleton);
  skeleton.data = data;
  skeleton.play(name, false);
  // One second passes before the picture is taken.
  skeleton.timeScale = moment;
  node.add(inner);
  return { caption: `${name} ${moment.toFixed(2)}`, node, width: FIGURE.width, height: FIGURE.height };
}

export function caption(text: string): GameNode {
  const node = new GameNode("caption");
  const label = node.put(Label);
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
