import { DateUtil } from "#framework";

/**
 * Keeps a screen from sending one request twice in quick succession, or while its answer is outstanding. Each model
 * has a guard of its own, with keys of its own. An empty key never passes.
 */
export class RequestGuard {
  private readonly pendingKeys = new Set<string>();
  private readonly lastRequestAtMap = new Map<string, number>();

  /** Allows and records a request, unless the last one was less than `cooldownMs` ago. */
  tryCooldown(key: string | undefined, cooldownMs = 800): boolean {
    if (this.isCoolingDown(key, cooldownMs)) return false;
    this.markRequest(key);
    return true;
  }

  tryThrottle(key: string | undefined, intervalMs = 300): boolean {
    return this.tryCooldown(key, intervalMs);
  }

  /** Records nothing: call `markRequest` when the request really goes out. */
  isCoolingDown(key: string | undefined, cooldownMs = 800): boolean {
    if (!key) return true;
    const last = this.lastRequestAtMap.get(key) ?? 0;
    return last > 0 && DateUtil.now() - last < cooldownMs;
  }

  markRequest(key: string | undefined): void {
    if (key) this.lastRequestAtMap.set(key, DateUtil.now());
  }

  /** Allows a request until `leavePending`, however long its answer takes. */
  tryPending(key: string | undefined, cooldownMs = 0): boolean {
    if (!key || this.pendingKeys.has(key)) return false;
    if (cooldownMs > 0 && this.isCoolingDown(key, cooldownMs)) return false;
    this.markRequest(key);
    this.pendingKeys.add(key);
    return true;
  }

  leavePending(key: string | undefined): void {
    if (key) this.pendingKeys.delete(key);
  }

  isPending(key: string | undefined): boolean {
    return key !== undefined && this.pendingKeys.has(key);
  }

  reset(key: string | undefined): void {
    if (!key) return;
    this.pendingKeys.delete(key);
    this.lastRequestAtMap.delete(key);
  }

  resetAll(): void {
    this.pendingKeys.clear();
    this.lastRequestAtMap.clear();
  }
}
