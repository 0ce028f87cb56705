import { Box, EditBox, engine, type GameNode, Label, RichText, scenes } from "#engine";
import { finger } from "#engine/headless/finger";
import type { Page } from "#engine/render";
import { textEntry } from "#engine/touch/textEntry";
import { ViewBase } from "#framework/screens/ViewBase";

/** What the page in `develop` offers to tests and to people at the browser's console. */
export interface GameConsole {
  /** The node at a path from the root of the scene, such as "UI/UIViews"; null when there is none. */
  at(path: string): GameNode | null;
  /** Touches the middle of a node, as a finger would. */
  tap(path: string): void;
  /** What the first text at or below the node says. */
  text(path: string): string;
  /** Fills in the edit box at or below the node. */
  type(path: string, text: string): void;
  state(): { scene: string; screens: string[]; fps: number; drawCalls: number };
}

declare global {
  /** Not there in production. */
  var game: GameConsole;
}

const SMOOTH = 0.1;

export function openConsole({ renderer }: Page): void {
  let frameTime = 0;
  engine.opened.on(() => {
    frameTime += (engine.dt - frameTime) * SMOOTH;
  });

  const need = (path: string): GameNode => {
    const node = scenes.at(path);
    if (!node) throw new Error(`There is no node "${path}"`);
    return node;
  };

  globalThis.game = {
    at: (path) => scenes.at(path),
    tap(path) {
      const node = need(path);
      if (!node.getComponent(Box)) throw new Error(`"${path}" has no box to touch`);
      finger.tap(node);
    },
    text(path) {
      const node = need(path);
      const found = node.findComponent(Label) ?? node.findComponent(RichText);
      if (!found) throw new Error(`There is no text at "${path}"`);
      return found.text;
    },
    type(path, text) {
      const box = need(path).findComponent(EditBox);
      if (!box) throw new Error(`There is no edit box at "${path}"`);
      finger.tap(box.node);
      textEntry.host?.close(box);
      box.finish(text);
    },
    state: () => ({
      scene: scenes.root?.name ?? "",
      screens: (scenes.root?.findComponents(ViewBase) ?? [])
        .filter((view) => view.node.shown)
        .map((view) => view.node.name),
      fps: frameTime > 0 ? Math.round(1 / frameTime) : 0,
      drawCalls: renderer.drawCalls,
    }),
  };
}
