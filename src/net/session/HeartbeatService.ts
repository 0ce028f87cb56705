/*
 * Sends a beat at once and then on a timer, and measures how long the server has been silent. Each
 * answer renews the time stamp that the ticks compare with the limit. When the connection proves
 * dead, by silence or by a closed socket found on return from the background, the heartbeat stops
 * itself first and then tells the session, which runs the recovery. It does not resume by itself:
 * start has to be called again. Silence is measured with the engine's clock, while the server's
 * time goes into DateUtil.
 */
import { app, clock, type Timer, timers } from "#engine";
import { Context, DateUtil, EventTrigger, GameEvent, logger } from "#framework";
import { c2s_proto_id, longToNumber, type s2c_heartbeat } from "#protocol";
import { NetUtil } from "./NetUtil";
import { ReconnectTrigger } from "./ReconnectState";
import { WebSocketService } from "./WebSocketService";

const log = logger("HeartbeatService");

/** Keeps the game's connection alive, notices when it is dead, and sets the clock by the server's. */
export class HeartbeatService {
  static readonly INTERVAL_MS = 5000;
  /**
   * 300,000 ms, or five minutes. It is checked on ticks only, so an answer that came 2 s after a
   * tick is given up at 303 s, not at 300 s.
   */
  static readonly TIMEOUT_MS = HeartbeatService.INTERVAL_MS * 60;

  private _timer: Timer | null = null;
  /** When the server was last heard, or could first have been. 0 while that says nothing. */
  private _lastRespAt = 0;
  private _appInBackground = false;
  private _disposed = false;

  get isRunning(): boolean {
    return this._timer !== null;
  }

  start(): void {
    // A second start would otherwise leave the first timer running with no reference left to
    // cancel it.
    if (this._disposed || this._timer) return;
    app.hidden.on(this.onApplicationHide, this);
    app.shown.on(this.onApplicationShow, this);
    EventTrigger.on(GameEvent.SocketClosed, this.stop, this);
    // The application may have gone or come back while nobody listened.
    this._appInBackground = app.inBackground;
    // Starting counts as hearing the server, so one that never answers runs into the limit too.
    this._lastRespAt = clock.now();
    this.sendHeartbeat();
    this._timer = timers.every(HeartbeatService.INTERVAL_MS, () => this.onTick());
  }

  stop(): void {
    // Null is what start and isRunning go by, so a cancelled timer must not stay here. When
    // already stopped, there is none to cancel.
    this._timer?.cancel();
    this._timer = null;
    this._lastRespAt = 0;
    app.hidden.off(this.onApplicationHide, this);
    app.shown.off(this.onApplicationShow, this);
    EventTrigger.off(GameEvent.SocketClosed, this.stop, this);
  }

  /** Stops for good. */
  dispose(): void {
    this._disposed = true;
    this.stop();
  }

  onDestroy(): void {
    this.dispose();
  }

  onHeartbeatResponse({ timestamp_ms }: s2c_heartbeat): void {
    this._lastRespAt = clock.now();
    // Measured against the raw clock: with the server at 15,000 and the clock at 10,000 the offset
    // is 5000. Against the corrected time, a second such answer would bring it back to 0.
    if (timestamp_ms) DateUtil.setServerTimeOffset(longToNumber(timestamp_ms) - clock.now());
    const session = Context.getService(WebSocketService);
    // An answer during a recovery proves that the connection still carries messages, which the
    // session can't know by itself.
    if (session?.isRecovering) session.notifyConnectionAlive("收到心跳回包");
  }

  private onTick(): void {
    if (this._appInBackground) return;
    if (this._lastRespAt > 0 && clock.now() - this._lastRespAt >= HeartbeatService.TIMEOUT_MS) this.handleTimeout();
    else this.sendHeartbeat();
  }

  private handleTimeout(): void {
    const session = Context.getService(WebSocketService);
    // A running recovery is left alone, and the timer goes on.
    if (!session || session.isRecovering) return;
    log.warn("心跳超时，触发重连");
    // Must come before the notice: start ignores calls while the old timer is set, and a later
    // stop would end a heartbeat that the session's reaction had started.
    this.stop();
    session.notifyConnectionLost(ReconnectTrigger.HeartbeatTimeout, "心跳响应超时");
  }

  /** Silence in the background says nothing about the connection. */
  private onApplicationHide(): void {
    this._appInBackground = true;
    this._lastRespAt = 0;
  }

  private onApplicationShow(): void {
    if (!this._appInBackground) return;
    this._appInBackground = false;
    // The silence is counted from the return. Ten minutes in the background would otherwise exceed
    // the limit at the next tick.
    this._lastRespAt = clock.now();
    const session = Context.getService(WebSocketService);
    if (!session || session.isRecovering) return;
    if (session.isConnected()) {
      this.sendHeartbeat();
      return;
    }
    log.warn("回到前台时连接已断开，触发重连");
    this.stop();
    session.notifyConnectionLost(ReconnectTrigger.SocketClosed, "应用回到前台时连接已断开");
  }

  private sendHeartbeat(): void {
    // The record is a new object for each beat, because NetUtil and PendingRequestService tell
    // requests apart by identity.
    NetUtil.send(c2s_proto_id.c2s_heartbeat, {});
  }
}
