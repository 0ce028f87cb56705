import { storage } from "#engine";

const PROBE_KEY = "__safe_storage_probe__";

/**
 * The device's key-value storage behind a guard: no call fails. Once the device has refused, values live in memory
 * until the game ends.
 */
export class SafeStorage {
  private readonly memory = new Map<string, string>();
  /** Null until the first call has probed. */
  private available: boolean | null = null;

  /** Whether the device keeps what is written. */
  probe(): boolean {
    if (this.available !== null) return this.available;
    this.available = keepsValues();
    if (!this.available) {
      console.warn("[SafeStorage] 本地存储不可用，数据仅保存在内存中，重启后将丢失");
    }
    return this.available;
  }

  getItem(key: string): string | null {
    if (this.probe()) {
      try {
        const value = storage.get(key);
        if (value !== null) this.memory.set(key, value);
        return value;
      } catch (error) {
        this.giveUp("getItem", key, error);
      }
    }
    return this.memory.get(key) ?? null;
  }

  setItem(key: string, value: string): void {
    this.memory.set(key, value);
    if (!this.probe()) return;
    try {
      storage.set(key, value);
    } catch (error) {
      this.giveUp("setItem", key, error);
    }
  }

  removeItem(key: string): void {
    this.memory.delete(key);
    if (!this.probe()) return;
    try {
      storage.remove(key);
    } catch {
      // The value stays on the device; nothing is lost by that.
    }
  }

  private giveUp(operation: string, key: string, error: unknown): void {
    this.available = false;
    console.warn(`[SafeStorage] ${operation}("${key}") 异常，降级内存:`, error);
  }
}

function keepsValues(): boolean {
  try {
    storage.set(PROBE_KEY, "1");
    const kept = storage.get(PROBE_KEY) === "1";
    storage.remove(PROBE_KEY);
    return kept;
  } catch {
    return false;
  }
}

/** The one that everybody uses. */
export const safeStorage = new SafeStorage();
