import { clock } from "#engine";

/** The time of a shared battle: the server's ticks, the predicted ticks, and a logical "now" calibrated by pings. */
export class GameClock {
  /** How many round trips the latency is the median of. */
  static readonly RTT_WINDOW = 8;

  tickIntervalMs = 50;
  /** How far in the past remote players are shown. */
  interpDelayMs = 100;
  serverTick = 0;
  localTick = 0;
  oneWayLatency = 0;

  /** The device time at logical time 0. The server's time must count from its own start, so that this lies above 0. */
  private _epochMs = 0;
  private readonly _rttSamples: number[] = [];
  private _rttIndex = 0;
  private _accumMs = 0;

  get synced(): boolean {
    return this._epochMs > 0;
  }

  get nowMs(): number {
    return clock.now() - (this.synced ? this._epochMs : 0);
  }

  get renderTimeMs(): number {
    return this.nowMs - this.interpDelayMs;
  }

  get predictionAhead(): number {
    return this.localTick - this.serverTick;
  }

  /** Counts from now on. The measured round trips are kept. */
  initOffline(): void {
    this._epochMs = clock.now();
    this.serverTick = 0;
    this.localTick = 0;
    this.oneWayLatency = 0;
  }

  /** @returns the number of local ticks that have passed */
  advance(dtMs: number): number {
    let ticks = 0;
    for (this._accumMs += dtMs; this._accumMs >= this.tickIntervalMs; this._accumMs -= this.tickIntervalMs) ticks++;
    this.localTick += ticks;
    return ticks;
  }

  /** @param clientSendMs the device time of the ping, as the server echoed it */
  syncFromServer(serverTimeMs: number, clientSendMs: number, serverTick: number): void {
    const now = clock.now();
    this._rttSamples[this._rttIndex] = now - clientSendMs;
    this._rttIndex = (this._rttIndex + 1) % GameClock.RTT_WINDOW;
    const sorted = [...this._rttSamples].sort((a, b) => a - b);
    this.oneWayLatency = sorted[sorted.length >> 1] / 2;
    this._epochMs = now - (serverTimeMs + this.oneWayLatency);
    this.serverTick = serverTick;
    this.localTick = Math.max(this.localTick, serverTick);
  }
}

/** Outlives every battle scene. */
export const gameClock = new GameClock();
