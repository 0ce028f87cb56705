import { type Timer, timers } from "#engine";
import { Context, EventTrigger, GameEvent } from "#framework";
import { c2s_proto_id, type c2s_reconnect, type c2s_user_login, type Long, longToDecimalString } from "#protocol";
import { networkHost, type Socket } from "../NetworkHost";
import { ProtobufService } from "./ProtobufService";
import { type ReconnectOverlay, type ReconnectState, ReconnectTrigger } from "./ReconnectState";

const CONNECTING = 0;
const OPEN = 1;

const DISCONNECTED = "网络连接已断开";
const LOGIN_AGAIN = "重连失败，请重新登录";

interface BlockedProtocol {
  protoId: number;
  /** The whole frame, as it will go out. */
  msg: Uint8Array<ArrayBuffer>;
}

/**
 * The one connection to the chosen game server, and the way back into the game when it is lost.
 *
 * A loss starts a recovery: up to ten attempts to resume the session with the token that the server gave. Meanwhile
 * requests wait in a queue, and go out in their order before anything else once the server has accepted.
 *
 * Its lines go to the console itself, in every environment, and never hold the token.
 */
export class WebSocketService {
  static readonly CONNECT_TIMEOUT_MS = 8000;
  static readonly RECONNECT_RETRY_DELAY_MS = 3000;
  static readonly RECONNECT_ACK_TIMEOUT_MS = 8000;
  static readonly MAX_AUTO_RECONNECT_ATTEMPTS = 10;
  static readonly MAX_PENDING_BLOCKED_PROTOCOLS = 30;

  /** The current socket, open or not. Requests go through `NetUtil.send`, which asks `canSendProtocol` first. */
  authWsnet: Socket | null = null;

  private _currentServerUrl = "";
  /** Its presence tells that there is a login to come back to. It is never sent again. */
  private _pendingLoginPayload: c2s_user_login | null = null;
  private _reconnectToken = "";
  private _lastPlayerId: Long | null = null;

  private _statusText = DISCONNECTED;
  private _attempt = 0;
  private _isRecovering = false;
  private _reconnectExhausted = false;
  private _reconnectProtocolSent = false;
  /** The attempt on a new socket that counts. One that was abandoned finds another here, or none. */
  private _reconnectPromise: Promise<boolean> | null = null;
  /** Runs out when the server's answer is overdue, or when the next attempt is due: never both. */
  private _reconnectTimer: Timer | null = null;
  private readonly _pendingBlockedProtocols: BlockedProtocol[] = [];

  private _reconnectView: ReconnectOverlay | null = null;
  private _reconnectViewVisible = false;

  get isRecovering(): boolean {
    return this._isRecovering;
  }

  get lastPlayerId(): Long | null {
    return this._lastPlayerId;
  }

  isConnected(): boolean {
    return this.authWsnet?.readyState === OPEN;
  }

  /** While a recovery runs, only heartbeats may pass. */
  canSendProtocol(protoId: number): boolean {
    return this.isConnected() && (!this._isRecovering || protoId === c2s_proto_id.c2s_heartbeat);
  }

  // What there is to come back to

  /** Reconnecting needs only the address: the server's id is for those who choose one. */
  setServerContext(_serverId: number | string, serverUrl?: string): void {
    this._currentServerUrl = serverUrl ?? "";
  }

  /** A new login makes the token of the last game worthless. */
  setLoginContext(loginPayload: c2s_user_login): void {
    this._pendingLoginPayload = { ...loginPayload };
    this._reconnectToken = "";
  }

  /** A blank token leaves the one before in force. */
  updateReconnectToken(token: string | undefined): void {
    this._reconnectToken = token?.trim() || this._reconnectToken;
  }

  updateLastPlayerId(playerId: Long | undefined): void {
    if (!playerId) return;
    this._lastPlayerId = playerId;
    this.emitState();
  }

  /** Forgets the server, the login, the role and everything that waits. Nobody hears of a lost connection. */
  resetSession(reason = "重置网络会话"): void {
    console.log("[WebSocketService] 重置网络会话:", reason);
    this.endAttempt();
    this._currentServerUrl = "";
    this._pendingLoginPayload = null;
    this._reconnectToken = "";
    this._lastPlayerId = null;
    this._statusText = DISCONNECTED;
    this._attempt = 0;
    this._isRecovering = false;
    this._reconnectExhausted = false;
    this._pendingBlockedProtocols.length = 0;
    this.closeReconnectView();
    this.closeCurrentSocket();
  }

  // The socket

  /** @param callback runs inside the open event, before the promise settles */
  authConnect(url: string, callback?: () => void): Promise<void> {
    console.log("[WebSocketService] 连接服务器...");
    this.closeCurrentSocket();
    return new Promise((resolve, reject) => {
      const socket = networkHost().openSocket(url);
      socket.binaryType = "arraybuffer";
      this.authWsnet = socket;

      const timer = timers.after(WebSocketService.CONNECT_TIMEOUT_MS, () => {
        console.warn("[WebSocketService] WebSocket 连接超时:", url);
        this.discard(socket);
        reject(new Error("WebSocket 连接超时"));
      });
      socket.onopen = () => {
        console.log("[WebSocketService] WebSocket 连接已打开:", url);
        timer.cancel();
        callback?.();
        resolve();
      };
      socket.onmessage = (event: { data: unknown }) => Context.requireService(ProtobufService).handleMessage(event);
      socket.onerror = (error: unknown) => {
        console.error("[WebSocketService] WebSocket 连接错误:", error);
        timer.cancel();
        reject(error);
      };
      socket.onclose = () => {
        timer.cancel();
        this.onSocketClosed(socket);
        reject(new Error("WebSocket 连接已关闭"));
      };
    });
  }

  private onSocketClosed(socket: Socket): void {
    if (this.authWsnet !== socket) return;
    this.authWsnet = null;
    console.log("[WebSocketService] WebSocket 连接已关闭");
    // First the heartbeat stops, then a recovery may start.
    EventTrigger.dispatch(GameEvent.SocketClosed);
    this.notifyConnectionLost(ReconnectTrigger.SocketClosed, "WebSocket连接已关闭");
  }

  private closeCurrentSocket(): void {
    if (this.authWsnet) this.discard(this.authWsnet);
  }

  /** Closes a socket without anybody hearing of it. */
  private discard(socket: Socket): void {
    socket.onopen = null;
    socket.onmessage = null;
    socket.onerror = null;
    socket.onclose = null;
    if (socket.readyState === CONNECTING || socket.readyState === OPEN) socket.close();
    if (this.authWsnet === socket) this.authWsnet = null;
  }

  // Losses

  /** Keeps a request that could not go out. False when there is no session to come back to: then it is lost. */
  handleSendBlocked(protoId: number, msg: Uint8Array<ArrayBuffer>): boolean {
    if (!this.canReconnect()) return false;
    this.enqueueBlockedProtocol({ protoId, msg });
    this.notifyConnectionLost(ReconnectTrigger.SendBlocked, `发送协议${protoId}时连接不可用`);
    return true;
  }

  /** Starts a recovery, unless one is running or has failed. False when there is no session to come back to. */
  notifyConnectionLost(trigger: ReconnectTrigger, reason: string): boolean {
    if (!this.canReconnect()) return false;
    if (this._reconnectExhausted) {
      this.showReconnectView();
      this.emitState();
      return true;
    }
    if (this._isRecovering) {
      this.emitState();
      return true;
    }
    console.warn(`[WebSocketService] 检测到连接失活(${trigger}):`, reason);
    if (this.isConnected()) {
      this.beginRecovering(reason);
      return this.recoverWithAliveSocket(reason);
    }
    this.reconnect(false, reason);
    return true;
  }

  /** The server has been heard during a recovery: its socket will do, if the session has not asked to resume yet. */
  notifyConnectionAlive(reason: string): boolean {
    return this.recoverWithAliveSocket(reason);
  }

  // Recovery

  /** One attempt on a new socket, or the one under way. */
  reconnect(manual = false, reason = DISCONNECTED): Promise<boolean> {
    if (!this.canReconnect()) {
      this.giveUp();
      return Promise.resolve(false);
    }
    if (this._isRecovering && this._reconnectPromise) return this._reconnectPromise;
    this.beginRecovering(reason, manual);
    const attempt: Promise<boolean> = this.connectAndResume(() => this._reconnectPromise === attempt);
    this._reconnectPromise = attempt;
    return attempt;
  }

  /** The role is in the game again after a login. */
  onStartGameSuccess(): void {
    this.finishRecovering("重连成功，已恢复连接");
  }

  /** The server has resumed the session. When this returns, all that waited has been sent. */
  onReconnectSuccess(): void {
    this.finishRecovering("重连成功，正在恢复数据...");
  }

  /** Leaves it to the player to log in again. Does not show the overlay, but a shown one offers it. */
  failRecover(statusText: string): void {
    this.endAttempt();
    this._isRecovering = false;
    this._reconnectExhausted = true;
    this.setStatus(statusText);
  }

  private canReconnect(): boolean {
    return this._pendingLoginPayload !== null && this.buildReconnectPayload() !== null && this._currentServerUrl !== "";
  }

  private buildReconnectPayload(): c2s_reconnect | null {
    if (!this._lastPlayerId || !this._reconnectToken) return null;
    return { player_id: this._lastPlayerId, reconnect_token: this._reconnectToken };
  }

  private beginRecovering(reason: string, manual = false): void {
    this.endAttempt();
    this._isRecovering = true;
    this._reconnectExhausted = false;
    this._attempt++;
    this.showReconnectView();
    this.setStatus(manual ? "正在重新连接服务器..." : `${reason}，正在尝试第${this._attempt}次重连...`);
  }

  /** @param counts false as soon as this attempt has been given up: whatever becomes of it then must change nothing */
  private async connectAndResume(counts: () => boolean): Promise<boolean> {
    try {
      await this.authConnect(this._currentServerUrl);
      if (!counts()) return false;
      return this._reconnectProtocolSent || this.resume("连接已恢复，正在发送重连协议...");
    } catch (error) {
      console.warn("[WebSocketService] 重连失败:", error);
      if (counts()) this.scheduleReconnectRetry();
      return false;
    }
  }

  private recoverWithAliveSocket(reason: string): boolean {
    if (!this._isRecovering || !this.isConnected() || !this.canReconnect()) return false;
    if (this._reconnectProtocolSent) return true;
    this._reconnectTimer?.cancel();
    this._attempt = Math.max(this._attempt, 1);
    this.showReconnectView();
    return this.resume(`${reason}，正在发送重连协议...`);
  }

  private resume(statusText: string): boolean {
    const payload = this.buildReconnectPayload();
    if (!payload) {
      this.failRecover(LOGIN_AGAIN);
      return false;
    }
    this.setStatus(statusText);
    return this.sendReconnectProtocol(payload);
  }

  /** Goes round `canSendProtocol`, which holds everything else back until the answer is there. */
  private sendReconnectProtocol(payload: c2s_reconnect): boolean {
    if (!this.isConnected()) {
      this.scheduleReconnectRetry();
      return false;
    }
    try {
      const codec = Context.requireService(ProtobufService);
      this.authWsnet!.send(codec.encodeMessage(c2s_proto_id.c2s_reconnect, payload));
    } catch (error) {
      console.warn("[WebSocketService] 发送断线重连协议失败:", error);
      this.scheduleReconnectRetry();
      return false;
    }
    this._reconnectProtocolSent = true;
    this._reconnectTimer = timers.after(WebSocketService.RECONNECT_ACK_TIMEOUT_MS, () => {
      console.warn("[WebSocketService] 重连协议确认超时，准备重试");
      this.scheduleReconnectRetry();
    });
    console.log("[WebSocketService] 已发送断线重连协议:", longToDecimalString(payload.player_id));
    return true;
  }

  private scheduleReconnectRetry(): void {
    if (!this._isRecovering) return;
    this.endAttempt();
    if (this._attempt >= WebSocketService.MAX_AUTO_RECONNECT_ATTEMPTS) {
      this.giveUp();
      return;
    }
    const delay = WebSocketService.RECONNECT_RETRY_DELAY_MS;
    this._reconnectTimer = timers.after(delay, () => this.reconnect());
    this.setStatus(`重连失败，${delay / 1000}秒后重试...`);
  }

  private endAttempt(): void {
    this._reconnectTimer?.cancel();
    this._reconnectTimer = null;
    this._reconnectPromise = null;
    this._reconnectProtocolSent = false;
  }

  private giveUp(): void {
    this.failRecover(LOGIN_AGAIN);
    this.showReconnectView();
  }

  private finishRecovering(statusText: string): void {
    if (!this._isRecovering) return;
    this.endAttempt();
    this._isRecovering = false;
    this._attempt = 0;
    this.setStatus(statusText);
    this.closeReconnectView();
    this.flushPendingBlockedProtocols();
  }

  // Requests that wait

  /** False when the frame has left already. */
  dropBlockedProtocol(frame: Uint8Array): boolean {
    const at = this._pendingBlockedProtocols.findIndex(({ msg }) => msg === frame);
    if (at >= 0) this._pendingBlockedProtocols.splice(at, 1);
    return at >= 0;
  }

  private enqueueBlockedProtocol(blocked: BlockedProtocol): void {
    // A late heartbeat is worth nothing, and a resume request carries a token that may be out of date by then.
    if (blocked.protoId === c2s_proto_id.c2s_heartbeat || blocked.protoId === c2s_proto_id.c2s_reconnect) return;
    const queue = this._pendingBlockedProtocols;
    if (queue.length >= WebSocketService.MAX_PENDING_BLOCKED_PROTOCOLS) queue.shift();
    queue.push(blocked);
  }

  /** What cannot be sent stays, in its order. */
  private flushPendingBlockedProtocols(): void {
    const queue = this._pendingBlockedProtocols;
    while (queue.length > 0 && this.canSendProtocol(queue[0].protoId)) {
      const { protoId, msg } = queue[0];
      try {
        this.authWsnet!.send(msg);
      } catch (error) {
        console.warn("[WebSocketService] 重连成功后补发协议失败:", protoId, error);
        return;
      }
      queue.shift();
      console.log("[WebSocketService] 重连成功后补发协议:", protoId);
    }
  }

  // What others see

  getStateSnapshot(): ReconnectState {
    return {
      statusText: this._statusText,
      attempt: this._attempt,
      isRecovering: this._isRecovering,
      canRetry: this._reconnectExhausted,
    };
  }

  setReconnectView(view: ReconnectOverlay): void {
    this._reconnectView = view;
    this.syncReconnectView();
  }

  private setStatus(text: string): void {
    this._statusText = text;
    this.emitState();
  }

  private emitState(): void {
    const state = this.getStateSnapshot();
    this._reconnectView?.updateStatus(state);
    EventTrigger.dispatch(GameEvent.ReconnectStateChange, state);
  }

  private showReconnectView(): void {
    this._reconnectViewVisible = true;
    this.syncReconnectView();
  }

  private closeReconnectView(): void {
    this._reconnectViewVisible = false;
    this.syncReconnectView();
  }

  /** Once the overlay has loaded, there may be another state, or even another overlay: the newest of both count. */
  private syncReconnectView(): void {
    if (!this._reconnectView) return;
    const sync = () => {
      const view = this._reconnectView!;
      view.updateStatus(this.getStateSnapshot());
      if (this._reconnectViewVisible) view.show();
      else view.hide();
    };
    const { ready } = this._reconnectView;
    if (ready) ready.then(sync);
    else sync();
  }
}
