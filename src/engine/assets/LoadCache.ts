import { attempt } from "../report";

/** Called each time another dependency of an asset has loaded. */
export type Progress = (done: number, total: number) => void;

interface Load {
  readonly promise: Promise<unknown>;
  /** Null once it has loaded. */
  listeners: Progress[] | null;
}

/** Things that are loaded once and shared. Calls during a load join it; after a failure the next call tries again. */
export class LoadCache {
  private readonly loads = new Map<string, Load>();

  get<T>(key: string, load: (progress: Progress) => Promise<T>, onProgress?: Progress): Promise<T> {
    const known = this.loads.get(key);
    if (known) {
      if (onProgress) known.listeners?.push(onProgress);
      return known.promise as Promise<T>;
    }
    const listeners = onProgress ? [onProgress] : [];
    const promise = load((done, total) => {
      for (const listener of listeners) attempt(listener, undefined, done, total);
    });
    const entry: Load = { promise, listeners };
    this.loads.set(key, entry);
    promise.then(
      () => {
        entry.listeners = null;
      },
      () => {
        if (this.loads.get(key)?.promise === promise) this.loads.delete(key);
      },
    );
    return promise;
  }

  /** The next call loads anew. What has been given out stays as it is. */
  forget(key: string): void {
    this.loads.delete(key);
  }
}
