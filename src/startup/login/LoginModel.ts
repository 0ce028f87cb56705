import { safeStorage } from "#data";
import { Context, ModelBase, Observable } from "#framework";
import { NetUtil, WebSocketService } from "#net";
import { SdkService } from "#platform";
import { c2s_proto_id, type c2s_reconnect, type c2s_user_login, type Long } from "#protocol";
import { buildSdkLoginPayload, namesOfMissing, type SdkLogin } from "./sdkLoginPayload";

const TAG = "LoginModel";

/**
 * What the player logs in with. The request that waits for a connection and the reason against logging in by itself
 * outlive the screen, because the choice of the server and the kick by the server reach them without it.
 */
export class LoginModel extends ModelBase {
  static readonly DEV_CHANNEL_ID = 1;
  static readonly BLOCKED_AUTO_LOGIN_REASON_KEY = "blocked_auto_login_reason";

  private static pendingPayload: c2s_user_login | null = null;
  private static blockedReason: string | null = null;

  readonly channelUserId = new Observable("");

  /** The request stays for the next connection. */
  static sendLoginRequest(): void {
    const payload = LoginModel.buildLoginPayload();
    if (!payload) {
      console.warn(TAG, "缺少待登录信息，无法发送登录协议");
      return;
    }
    Context.getService(WebSocketService)?.setLoginContext(payload);
    NetUtil.send(c2s_proto_id.c2s_user_login, payload);
  }

  static hasPendingLogin(): boolean {
    return LoginModel.pendingPayload !== null;
  }

  static clearPendingLogin(): void {
    LoginModel.pendingPayload = null;
  }

  static buildLoginPayload(): c2s_user_login | null {
    return LoginModel.pendingPayload && { ...LoginModel.pendingPayload };
  }

  /** The block is stored, so it also holds when the application is started anew. */
  static blockNextAutoLogin(reason: string): void {
    LoginModel.blockedReason = reason;
    safeStorage.setItem(LoginModel.BLOCKED_AUTO_LOGIN_REASON_KEY, reason);
  }

  /** Gives the reason once. */
  static consumeBlockedAutoLoginReason(): string | null {
    const reason = LoginModel.blockedReason ?? safeStorage.getItem(LoginModel.BLOCKED_AUTO_LOGIN_REASON_KEY);
    LoginModel.blockedReason = null;
    safeStorage.removeItem(LoginModel.BLOCKED_AUTO_LOGIN_REASON_KEY);
    return reason || null;
  }

  static buildSdkLoginPayload(result: SdkLogin): c2s_user_login | null {
    return buildSdkLoginPayload(result, LoginModel.getSdkChannelId());
  }

  static getSdkChannelId(): number {
    return Context.getService(SdkService)?.channelId ?? 0;
  }

  static buildReconnectPayload(playerId: Long | null | undefined, reconnectToken: string): c2s_reconnect | null {
    return playerId && reconnectToken ? { player_id: playerId, reconnect_token: reconnectToken } : null;
  }

  prepareDevLogin(): boolean {
    const account = this.channelUserId.value.trim();
    if (!account) {
      this.logWarn(TAG, "账号不能为空");
      return false;
    }
    LoginModel.pendingPayload = { channel_id: LoginModel.DEV_CHANNEL_ID, app_id: "dev", dev: { account } };
    return true;
  }

  prepareLogin(): boolean {
    return this.prepareDevLogin();
  }

  prepareSdkLogin(result: SdkLogin): boolean {
    const payload = LoginModel.buildSdkLoginPayload(result);
    if (!payload) {
      // The result itself holds credentials.
      const { platform, errMsg } = result;
      this.logWarn(TAG, "SDK 登录结果无法组装登录协议:", { platform, errMsg, missing: namesOfMissing(result) });
      return false;
    }
    LoginModel.pendingPayload = payload;
    return true;
  }

  loginRequest(): void {
    if (this.prepareLogin()) LoginModel.sendLoginRequest();
  }

  playerListRequest(): void {
    NetUtil.send(c2s_proto_id.c2s_player_list, {});
  }
}
