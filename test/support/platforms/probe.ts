// A production build has no console. The tests' build adds this to it: it tells what is shown, and changes nothing.
import { engine, type GameNode, Label, scenes, view } from "#engine";
import { isReachable } from "#engine/touch/hit";

/** Game time for which a node must not have moved before it is touched. */
const REST_SEC = 0.4;

const shownBelow = (node: GameNode, name: string): GameNode[] =>
  node.children
    .filter((child) => child.active)
    .flatMap((child) => (child.name === name ? [child] : shownBelow(child, name)));

/** @param path names of shown nodes, each anywhere below the one before */
function find(path: string): GameNode | undefined {
  const roots = scenes.root ? [scenes.root] : [];
  return path.split("/").reduce((nodes, name) => nodes.flatMap((node) => shownBelow(node, name)), roots)[0];
}

const probe = {
  shows: (path: string): boolean => find(path) !== undefined,

  /** True when nothing covers the middle of a node. */
  isInReach(path: string): boolean {
    const node = find(path);
    return node !== undefined && isReachable(node, node.worldX, node.worldY);
  },

  /** Every text that is shown at or below a node. */
  texts: (path: string): string[] =>
    (find(path)?.findComponents(Label) ?? []).filter(({ node }) => node.shown).map(({ text }) => text),

  /** Waits until a node has come to rest. Gives its place as ratios of the view, from the top left corner. */
  async placeOf(path: string): Promise<{ x: number; y: number }> {
    let place = { x: 0, y: 0 };
    for (let rested = 0; rested < REST_SEC; ) {
      await new Promise<void>((drawn) => engine.drawn.once(drawn));
      const node = find(path);
      const now = node ? { x: node.worldX / view.width, y: 1 - node.worldY / view.height } : { x: -1, y: -1 };
      rested = node && Math.hypot(now.x - place.x, now.y - place.y) < 0.002 ? rested + engine.dt : 0;
      place = now;
    }
    return place;
  },
};

type Probe = typeof probe;
declare global {
  var sceneProbe: Probe | undefined;
}

globalThis.sceneProbe = probe;
