import type { EcsScene } from "./EcsScene";

const time = { delta: 0, total: 0, frames: 0 };

/** The time of the current scene, in seconds. It counts only while the scene is updated. */
export const ecsTime: Readonly<typeof time> = time;

export interface EcsCoreOptions {
  /** Default false. */
  debug?: boolean;
  /** Where a remote debugger would be reached. The core keeps the setting and opens no connection. */
  remote?: { url: string; autoReconnect: boolean; channels: Readonly<Record<string, boolean>> };
}

/** Holds the one current scene and updates it. */
export class EcsCore {
  private current: EcsScene | null = null;

  constructor(readonly options: EcsCoreOptions = {}) {}

  get scene(): EcsScene | null {
    return this.current;
  }

  /** Ends the scene held before, even one that has ended already. */
  setScene(next: EcsScene): void {
    this.destroy();
    this.current = next;
    time.delta = time.total = time.frames = 0;
    next.initialize();
    next.onStart();
  }

  /** Hot. */
  update(dt: number): void {
    if (!this.current || this.current.isEnded) return;
    time.frames++;
    time.delta = dt;
    time.total += dt;
    this.current.runSystems();
  }

  destroy(): void {
    const scene = this.current;
    this.current = null;
    scene?.end();
  }
}
