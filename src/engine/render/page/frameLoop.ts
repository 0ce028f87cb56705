import { engine } from "../../engine";

/** After a pause, such as a page in the background, the game goes on instead of catching up. */
const LONGEST = 0.25;

/** Runs the game at the display's refresh rate. Returns a function that stops it. */
export function startFrames(): () => void {
  let last = performance.now();
  let running = true;

  // One callback for each half, so that promise continuations run in between.
  const openFrame = (now: number): void => {
    if (!running) return;
    requestAnimationFrame(openFrame);
    requestAnimationFrame(runFrame);
    const dt = Math.min(LONGEST, Math.max(0, (now - last) / 1000));
    last = now;
    engine.open(dt);
  };
  const runFrame = (): void => {
    if (running) engine.run();
  };
  requestAnimationFrame(openFrame);
  requestAnimationFrame(runFrame);

  return () => {
    running = false;
  };
}
