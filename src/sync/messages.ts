import {
  longToNumber,
  type player_snapshot,
  type s2c_game_tick,
  type s2c_player_join,
  type s2c_player_leave,
  type s2c_pong,
} from "#protocol";

// The messages of a shared battle as the bridge takes them, and how decoded records become them. A record may leave out
// any field that is 0 or empty; passed on as it is, a missing coordinate would become a position of NaN.

export interface PlayerInputMessage {
  tick: number;
  opType: string;
  clientTimeMs: number;
  /** Only for "move_dir". */
  dirX?: number;
  dirY?: number;
}

export interface PingMessage {
  clientTimeMs: number;
}

/** The transport, which whoever switches the mode on supplies. */
export type SyncSend = (
  ...message: [id: "C2S_PlayerInput", payload: PlayerInputMessage] | [id: "C2S_Ping", payload: PingMessage]
) => void;

export interface PlayerState {
  clientId: string;
  posX: number;
  posY: number;
  velX: number;
  velY: number;
  hp: number;
  hpMax: number;
}

export interface GameTickMessage {
  serverTick: number;
  /** The last input tick of this client that the server has processed. */
  ackInputTick: number;
  players: PlayerState[];
}

export interface PongMessage {
  serverTimeMs: number;
  clientTimeMs: number;
  serverTick: number;
}

export interface PlayerJoinMessage {
  clientId: string;
  heroId: number;
  playerName: string;
  posX: number;
  posY: number;
}

export interface PlayerLeaveMessage {
  clientId: string;
}

function toPlayerState(record: player_snapshot): PlayerState {
  const { client_id = "", pos_x = 0, pos_y = 0, vel_x = 0, vel_y = 0, hp = 0, hp_max = 0 } = record;
  return { clientId: client_id, posX: pos_x, posY: pos_y, velX: vel_x, velY: vel_y, hp, hpMax: hp_max };
}

export function toGameTick({ server_tick = 0, ack_input_tick = 0, players = [] }: s2c_game_tick): GameTickMessage {
  return { serverTick: server_tick, ackInputTick: ack_input_tick, players: players.map(toPlayerState) };
}

export function toPong({ server_time_ms, client_time_ms, server_tick = 0 }: s2c_pong): PongMessage {
  return {
    serverTimeMs: longToNumber(server_time_ms),
    clientTimeMs: longToNumber(client_time_ms),
    serverTick: server_tick,
  };
}

export function toPlayerJoin(record: s2c_player_join): PlayerJoinMessage {
  const { client_id = "", hero_id = 0, player_name = "", pos_x = 0, pos_y = 0 } = record;
  return { clientId: client_id, heroId: hero_id, playerName: player_name, posX: pos_x, posY: pos_y };
}

export function toPlayerLeave({ client_id = "" }: s2c_player_leave): PlayerLeaveMessage {
  return { clientId: client_id };
}
