import { clock, type Timer, timers } from "#engine";
import { EventTrigger, GameEvent } from "#framework";

const SECOND_MS = 1000;

/** The wait before the next automatic stage, announced second by second. */
export class RoundCountdown {
  private running: Timer[] = [];

  /** Replaces a countdown that is running. */
  start(delayMs: number, onEnd: () => void): void {
    this.stop();
    const dueAtMs = clock.now() + delayMs;
    const announceSecondsLeft = () => announce(Math.ceil(Math.max(0, dueAtMs - clock.now()) / SECOND_MS));
    const end = () => {
      this.stop();
      onEnd();
    };
    announceSecondsLeft();
    this.running = [timers.after(delayMs, end), timers.every(SECOND_MS, announceSecondsLeft)];
  }

  stop(): void {
    for (const timer of this.running.splice(0)) timer.cancel();
    announce(0);
  }
}

const announce = (seconds: number) => EventTrigger.dispatch(GameEvent.AutoBattleCountdownUpdate, seconds);
