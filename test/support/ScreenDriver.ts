import { onTestFinished, vi } from "vitest";
import { PlayerPrefService } from "#data";
import { type GameNode, Label, RichText, scenes } from "#engine";
import type { HeadlessGame } from "#engine/headless";
import { Context, EventTrigger, type ParamArgs, ToastService, type UIKey, ViewService } from "#framework";
import { SdkService } from "#platform";
import { buildAssets } from "#tools/assets/build";

/** Long enough for any screen to open or close. */
const TRANSITION_SEC = 0.5;

let built: Promise<{ folder: string }> | undefined;

/** The folder of the up-to-date bundles. */
export async function builtAssets(): Promise<string> {
  built ??= buildAssets({ log: () => {} });
  return (await built).folder;
}

/** The text of the first label at or below `path`. */
export function textAt(root: GameNode, path = ""): string {
  const node = nodeAt(root, path);
  return (node.findComponent(Label) ?? node.findComponent(RichText))!.text;
}

/** The children of `path` that are shown, such as the rows made from a template. */
export function rowsAt(root: GameNode, path = ""): GameNode[] {
  return nodeAt(root, path).children.filter(({ active }) => active);
}

/** The visible cells of the list at `path` in reading order, which is not their order among the children. */
export function cellsAt(root: GameNode, path: string): GameNode[] {
  return rowsAt(nodeAt(root, path), "view/content").sort((a, b) => b.y - a.y || a.x - b.x);
}

export function nodeAt(root: GameNode, path: string): GameNode {
  const node = root.findByPath(path);
  if (!node) throw new Error(`"${root.name}" has no "${path}"`);
  return node;
}

/** Plays the screens of a headless game as a player would, and cleans up when the test ends. */
export class ScreenDriver {
  /** What the player was told; take them with `splice(0)`. */
  readonly toasts: string[] = [];
  /** The scenes of the adverts shown, and whether the next ones are watched to their end. */
  readonly adverts = { shown: [] as string[], rewarded: true };

  constructor(readonly game: HeadlessGame) {
    vi.spyOn(ToastService.prototype, "showToast").mockImplementation(({ message }) => {
      this.toasts.push(message);
      return undefined as never;
    });
    vi.spyOn(SdkService.prototype, "showRewardAd").mockImplementation(async (options) => {
      this.adverts.shown.push(options?.scene ?? "");
      return { success: true, rewarded: this.adverts.rewarded };
    });
    onTestFinished(async () => {
      scenes.clear();
      await this.stop();
      EventTrigger.offAll();
      Context.getContainer().dispose();
      vi.restoreAllMocks();
    });
  }

  get player(): PlayerPrefService {
    return Context.requireService(PlayerPrefService);
  }

  get views(): ViewService {
    return Context.requireService(ViewService);
  }

  run(sec = TRANSITION_SEC): Promise<void> {
    return this.game.run(sec);
  }

  /** Opens a screen and gives its root, once it has come to rest. */
  async open<Param>(key: UIKey<Param>, ...param: ParamArgs<NoInfer<Param>>): Promise<GameNode> {
    const [view] = await Promise.all([this.views.openUI(key, ...param), this.run()]);
    return view.node;
  }

  /** The root of an open screen. */
  screen(key: UIKey): GameNode {
    const view = this.views.getUI(key);
    if (!view) throw new Error(`${key.path} is not open`);
    return view.node;
  }

  isOpen(key: UIKey): boolean {
    return this.views.getUI(key) !== null;
  }

  /** A real touch, which whatever lies on top may take; then waits for what it opens or closes. */
  tap(root: GameNode, path = ""): Promise<void> {
    this.game.tap(nodeAt(root, path));
    return this.run();
  }

  protected async stop(): Promise<void> {}
}
