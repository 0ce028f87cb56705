import { Box, type GameNode, Label, RichText, scenes } from "#engine";
import { framePhases } from "#engine/engine";
import { finger } from "#engine/headless/finger";
import { openPage, startFrames } from "#engine/render";
import { Context, type UIKey, ViewKeys, ViewService, ViewType } from "#framework";
import "#screens/index";
import { opening } from "#startup";
import { openConsole } from "../../src/console";

opening.begin(performance.timeOrigin);
const page = await openPage(document.querySelector("canvas")!);
openConsole(page);

// Without a GPU, drawing takes nearly all of a frame: only the frames that are photographed are drawn.
let photograph: ((png: string) => void) | null = null;
framePhases.draw = () => {
  if (!photograph) return;
  page.renderer.repaint();
  page.renderer.draw();
  photograph(document.querySelector("canvas")!.toDataURL("image/png"));
  photograph = null;
};

const shownChildren = (node: GameNode): GameNode[] => node.children.filter(({ active }) => active);
const shownBelow = (node: GameNode): GameNode[] => shownChildren(node).flatMap((one) => [one, ...shownBelow(one)]);
const textOf = (node: GameNode) => (node.getComponent(Label) ?? node.getComponent(RichText))?.text;

/** Each part of the path is the name or text of a shown node at any depth, or the number of a child in reading order. */
function find(path: string): GameNode | undefined {
  let node = scenes.root ?? undefined;
  for (const part of path.split("/")) {
    if (!node) return;
    node = /^\d+$/.test(part)
      ? shownChildren(node).sort((a, b) => b.y - a.y || a.x - b.x)[Number(part)]
      : shownBelow(node).find((one) => one.name === part || textOf(one) === part);
  }
  return node;
}

const views = () => Context.requireService(ViewService);

const camera = {
  isShown: (path: string): boolean => find(path) !== undefined,
  tap(path: string): void {
    const node = find(path)!;
    if (!node.getComponent(Box)) throw new Error(`"${path}" has no box to touch`);
    finger.tap(node);
  },
  async open(key: keyof typeof ViewKeys, param: object): Promise<void> {
    await views().openUI(ViewKeys[key] as UIKey<object>, param);
  },
  async close(key: keyof typeof ViewKeys): Promise<void> {
    await views().closeUI(ViewKeys[key]);
  },
  async closePopups(): Promise<void> {
    const layer = views().getLayerNode(ViewType.POPUP);
    for (const key of Object.values(ViewKeys)) {
      if (views().getUI(key)?.node.parent === layer) await views().closeUI(key);
    }
  },
  /** The next frame, as the data address of a PNG. */
  take: (): Promise<string> =>
    new Promise((taken) => {
      photograph = taken;
    }),
};

type Camera = typeof camera;
declare global {
  /** Only on the page of `npm run screens`. */
  var screenCamera: Camera;
}
globalThis.screenCamera = camera;

startFrames();
await scenes.load("game");
