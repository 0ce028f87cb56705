import { Box, engine, GameNode, isValid, type Prefab } from "#engine";
import { findCanvas } from "../findCanvas";
import { ResUtil } from "../loading/ResUtil";
import { logger } from "../logging/logger";
import type { ToastBase } from "./ToastBase";

const log = logger("ToastService");

export interface ToastOptions {
  /** Rich-text tags take effect. */
  message: string;
}

interface ToastClass {
  new (): ToastBase;
  prefabPath: string;
}

/** Shows short messages above all screens, at most one new one in a frame. */
export class ToastService {
  private readonly queue: ToastOptions[] = [];
  /** Oldest first. */
  private live: ToastBase[] = [];
  private prefab: Prefab | null = null;
  private root: GameNode | null = null;
  private loading = false;

  constructor(private readonly toastClass: ToastClass) {
    engine.opened.on(this.onFrame, this);
    this.load();
  }

  showToast(options: ToastOptions): void {
    this.queue.push(options);
    if (!this.prefab) this.load();
  }

  /** Ends the service when another one takes its place. */
  dispose(): void {
    engine.opened.off(this.onFrame, this);
    this.queue.length = 0;
    for (const toast of this.live) if (isValid(toast.node)) toast.node.destroy();
    this.live = [];
  }

  /** After a failure the next request tries again. */
  private async load(): Promise<void> {
    if (this.loading) return;
    this.loading = true;
    try {
      this.prefab = await ResUtil.loadResource(this.toastClass.prefabPath, "prefab");
      this.findRoot();
    } catch (error) {
      log.error("toast prefab not loaded:", error);
    } finally {
      this.loading = false;
    }
  }

  private onFrame(): void {
    this.spawn();
    if (this.live.length > 0) this.advance(engine.dt);
  }

  private spawn(): void {
    if (!this.prefab || this.queue.length === 0) return;
    const root = this.findRoot();
    if (!root) return;
    const { message } = this.queue.shift()!;
    const node = this.prefab.create();
    root.add(node);
    const toast = node.getComponent(this.toastClass);
    if (!toast) {
      node.destroy();
      return;
    }
    try {
      toast.init(message);
    } catch (error) {
      // Nothing else would remove it.
      node.destroy();
      throw error;
    }
    const { height } = node.ensureComponent(Box);
    for (const older of this.live) if (isValid(older)) older.onBeforeNewEnqueued(height);
    this.live.push(toast);
  }

  private advance(dt: number): void {
    for (let i = this.live.length - 1; i >= 0; i--) {
      const toast = this.live[i];
      if (isValid(toast.node)) {
        toast.tick(dt);
        if (!toast.isEnd()) continue;
        toast.node.destroy();
      }
      this.live.splice(i, 1);
    }
  }

  /** Made late, so that it lies above the layers of the screens; made anew when its scene has gone. */
  private findRoot(): GameNode | null {
    if (this.root && isValid(this.root) && isValid(this.root.parent)) return this.root;
    const canvas = findCanvas()?.node;
    if (!canvas) return null;
    this.root = canvas.child("UIToastRoot");
    if (!this.root) {
      this.root = new GameNode("UIToastRoot");
      canvas.add(this.root);
    }
    return this.root;
  }
}
