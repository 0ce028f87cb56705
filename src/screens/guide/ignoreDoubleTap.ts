import { scenes, type TouchInfo, timers } from "#engine";

const DOUBLE_TAP_MS = 300;

/**
 * Keeps touches from all screens for a moment. The second half of a double tap would close or answer the popup that the
 * first half has opened, and the next step would wait for it in vain.
 */
export function ignoreDoubleTap(): void {
  const root = scenes.root!;
  const swallow = (touch: TouchInfo) => touch.stop();
  for (const type of ["start", "end"] as const) {
    root.on(type, swallow, undefined, true);
    timers.after(DOUBLE_TAP_MS, () => root.off(type, swallow, undefined, true));
  }
}
