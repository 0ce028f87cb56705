import { framePhases } from "./engine";
import type { GameNode } from "./GameNode";
import { flushDestroyed } from "./lifecycle";

interface Waiting {
  root: GameNode;
  done: () => void;
  fail: (error: unknown) => void;
}

let root: GameNode | null = null;
let kept: GameNode[] = [];
const waiting: Waiting[] = [];

/** Makes the detached tree of a scene. The assets layer fills it in. */
export const sceneSource = {
  create(name: string): Promise<GameNode> {
    return Promise.reject(new Error(`No scene "${name}"`));
  },
};

/** The one scene that is shown. */
export const scenes = {
  get root(): GameNode | null {
    return root;
  },

  /** Resolves after the `onLoad` calls of the new scene, in the next frame at the earliest. */
  async load(name: string): Promise<void> {
    await scenes.show(await sceneSource.create(name));
  },

  /** Makes a detached tree the scene, in the next frame. */
  show(next: GameNode): Promise<void> {
    return new Promise((done, fail) => waiting.push({ root: next, done, fail }));
  },

  /** Keeps this direct child of the root alive across scene loads. */
  keep(node: GameNode): void {
    if (!kept.includes(node)) kept.push(node);
  },

  at(path: string): GameNode | null {
    return root?.findByPath(path) ?? null;
  },

  /** Destroys the scene and the kept nodes, for a restart of the application. */
  clear(): void {
    root?.destroy();
    root = null;
    kept = [];
    waiting.length = 0;
    flushDestroyed();
  },
};

framePhases.scenes = () => {
  while (waiting.length > 0) {
    const { root: next, done, fail } = waiting.shift()!;
    try {
      change(next);
      done();
    } catch (error) {
      fail(error);
    }
  }
};

function change(next: GameNode): void {
  const old = root;
  kept = kept.filter((node) => !node._destroyed && node.parent === old);
  // Kept nodes leave without hooks, so that they notice nothing of the change.
  for (const node of kept) node._leave();
  old?.destroy();
  flushDestroyed();
  root = next;
  for (const node of kept) next._adopt(node);
  next._becomeRoot();
}
