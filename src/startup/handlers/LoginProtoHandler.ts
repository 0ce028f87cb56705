/*
 * Leads the connection step by step into the game, each answer sending the next request. An
 * accepted log-in raises an event; the role list then starts the game with its first role, or
 * creates one and starts with that. A successful start or reconnect stores the new token, informs
 * the session, asks for the player data and starts the heartbeat, in that order. The routes use
 * replied, but no method takes the error code: success is read from ret or from the presence of a
 * player.
 */
import { Context, closeScreen, EventTrigger, GameEvent, openScreen, ViewKeys } from "#framework";
import { HeartbeatService, NetUtil, WebSocketService } from "#net";
import { SdkService } from "#platform";
import {
  c2s_proto_id,
  type Long,
  longToDecimalString,
  s2c_proto_id as s2c,
  type s2c_create_player,
  type s2c_heartbeat,
  type s2c_player_list,
  type s2c_reconnect,
  type s2c_start_game,
  type s2c_user_login,
} from "#protocol";
import { ProtoHandlerBase, replied } from "./ProtoHandlerBase";

/**
 * A missing ret differs from this value too, so an answer without one is refused.
 */
const ACCEPTED = 1;
const FAILED = "重连失败，请点击重试";
/** An account without a role gets this one at once. */
const FIRST_ROLE = { name: "22", base_hero_id: 1001 };

/** From the accepted log-in to the main screen, and back into the game after a lost connection. */
export class LoginProtoHandler extends ProtoHandlerBase {
  protected readonly tag = "LoginProtoHandler";
  protected readonly routes = new Map([
    replied(s2c.s2c_user_login, this.onUserLoginResp),
    replied(s2c.s2c_player_list, this.onPlayerListResp),
    replied(s2c.s2c_create_player, this.onCreatePlayerResp),
    replied(s2c.s2c_start_game, this.onStartGameResp),
    replied(s2c.s2c_heartbeat, this.onHeartbeatResp),
    replied(s2c.s2c_reconnect, this.onReconnectResp),
  ]);

  onUserLoginResp({ ret }: s2c_user_login): void {
    if (ret !== ACCEPTED) {
      this.refuse("登录失败, ret:", ret);
      return;
    }
    this.info("登录成功");
    EventTrigger.dispatch(GameEvent.LoginSuccess);
  }

  onPlayerListResp({ list }: s2c_player_list): void {
    // Only the first role is used. An empty or missing list leads to creating one, and
    // onCreatePlayerResp then carries on from there.
    const role = list?.[0];
    if (!role) {
      NetUtil.send(c2s_proto_id.c2s_create_player, FIRST_ROLE);
      return;
    }
    this.info("选择角色进入游戏, playerId:", textOf(role.id));
    Context.getService(SdkService)?.setUserId(textOf(role.id));
    this.requestStartGame(role.id);
  }

  onCreatePlayerResp({ player }: s2c_create_player): void {
    if (!player) {
      this.warn("创建角色失败");
      return;
    }
    this.info("创建角色成功, playerId:", textOf(player.id));
    // Stored before the event goes out. requestStartGame stores the same id again, because the
    // path with an existing role gets there without passing this line.
    this.session?.updateLastPlayerId(player.id);
    Context.getService(SdkService)?.setUserId(textOf(player.id));
    EventTrigger.dispatch(GameEvent.CreatRoleSuccess);
    this.requestStartGame(player.id);
  }

  onStartGameResp({ ret, reconnect_token }: s2c_start_game): void {
    if (ret !== ACCEPTED) {
      this.refuse("进入游戏失败, ret:", ret);
      return;
    }
    this.info("进入游戏成功，请求角色数据...");
    // Each start and each reconnect brings a token, and the session has to hold the latest one for
    // the next reconnect.
    this.session?.updateReconnectToken(reconnect_token);
    closeScreen(ViewKeys.LoginView);
    // Opened again while the answer was under way, it would offer a log-in that nobody carries on.
    closeScreen(ViewKeys.SeletServerView);
    openScreen(ViewKeys.MainUI);
    // The session is told before the player data is requested, the same order as in
    // onReconnectResp.
    this.session?.onStartGameSuccess();
    this.requestPlayerInfo();
    Context.getService(HeartbeatService)?.start();
  }

  onHeartbeatResp(body: s2c_heartbeat): void {
    Context.getService(HeartbeatService)?.onHeartbeatResponse(body);
  }

  onReconnectResp({ ret, reconnect_token }: s2c_reconnect): void {
    if (ret !== ACCEPTED) {
      this.refuse("断线重连失败, ret:", ret);
      return;
    }
    this.info("断线重连成功，请求角色数据...");
    this.session?.updateReconnectToken(reconnect_token);
    // Until the recovery has ended, requests would only queue up.
    this.session?.onReconnectSuccess();
    this.requestPlayerInfo();
    Context.getService(HeartbeatService)?.start();
  }

  /** The heartbeat ends with its service. */
  destroy(): void {}

  private get session(): WebSocketService | null {
    // Looked up at each use and not kept, so a session that is absent makes the calls through ?.
    // do nothing.
    return Context.getService(WebSocketService);
  }

  private refuse(what: string, ret: number | undefined): void {
    this.warn(what, ret);
    // Reports the refusal to the session as a failed recovery, with a text asking the player to
    // retry. Log-in, game start and reconnect share this path.
    this.session?.failRecover(FAILED);
  }

  private requestStartGame(playerId: Long | undefined): void {
    // The id is remembered before the request leaves, so the session knows the role even if the
    // connection drops before the answer.
    this.session?.updateLastPlayerId(playerId);
    NetUtil.send(c2s_proto_id.c2s_start_game, { player_id: playerId });
  }

  private requestPlayerInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_player_info, {});
  }
}

/**
 * Ids are Long values, turned into decimal text for the log and the SDK; requests carry the Long
 * itself. Being a const below the class, it can be used by methods called after the module has
 * loaded, but not by a static initialiser.
 */
const textOf = (id: Long | undefined): string => longToDecimalString(id, "");
