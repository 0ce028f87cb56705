import { Context, ModelBase } from "#framework";
import { type ServerEntry, WebSocketService } from "#net";

export interface GameServer {
  id: number;
  name: string;
  serverUrl: string;
  /** 1 while under maintenance. */
  state: number;
}

const TAG = "SeletServerModel";
const MAINTENANCE = 1;

/** Its static side knows all game servers and the one that the next log-in goes to; an instance belongs to the screen that lists them. */
export class SeletServerModel extends ModelBase {
  private static servers: readonly GameServer[] = [];
  /** The id of the target; 0 while nobody has chosen one. */
  static currentServerSn = 0;

  /** A list without any usable server changes nothing. */
  static applyRemoteServerList(list: readonly ServerEntry[]): void {
    const servers = list
      .map(({ sn, name, ws_url, state }) => ({ id: Number(sn), name, serverUrl: ws_url, state }))
      .filter(({ id, serverUrl }) => Number.isFinite(id) && serverUrl);
    if (servers.length === 0) return;
    SeletServerModel.servers = servers;
    if (!SeletServerModel.getServerById(SeletServerModel.currentServerSn)) SeletServerModel.selectDefaultLoginServer();
  }

  static selectDefaultLoginServer(): void {
    const first = SeletServerModel.getDefaultLoginServer();
    if (first) SeletServerModel.currentServerSn = first.id;
  }

  static getDefaultLoginServer(): GameServer | null {
    return SeletServerModel.servers[0] ?? null;
  }

  static getServerById(id: number): GameServer | null {
    return SeletServerModel.servers.find((server) => server.id === id) ?? null;
  }

  static getTargetLoginServer(): GameServer | null {
    const { currentServerSn } = SeletServerModel;
    const chosen = currentServerSn === 0 ? null : SeletServerModel.getServerById(currentServerSn);
    return chosen ?? SeletServerModel.getDefaultLoginServer();
  }

  static getStartupServer(): GameServer | null {
    return SeletServerModel.getTargetLoginServer();
  }

  /** Null when players must stay out. */
  static getLoginServer(): GameServer | null {
    const target = SeletServerModel.getTargetLoginServer();
    return SeletServerModel.isServerUnderMaintenance(target) ? null : target;
  }

  static isServerUnderMaintenance(target: GameServer | null | undefined): boolean {
    return !target || target.state === MAINTENANCE;
  }

  /** A connection that fails is a line in the log: `onConnected` never comes then. */
  static connectServer(target: GameServer, onConnected?: () => void): void {
    SeletServerModel.currentServerSn = target.id;
    const session = Context.requireService(WebSocketService);
    session.setServerContext(target.id, target.serverUrl);
    session
      .authConnect(target.serverUrl, () => onConnected?.())
      .catch((error) => console.error(`[${TAG}] 连接服务器失败:`, error));
  }

  private _serverList: readonly GameServer[] = [];
  private _selectedServerId = 0;

  get serverList(): readonly GameServer[] {
    return this._serverList;
  }

  get selectedServerId(): number {
    return this._selectedServerId;
  }

  /** Selects the first server, until the player does. */
  loadServerList(): readonly GameServer[] {
    this._serverList = [...SeletServerModel.servers];
    const first = this._serverList[0];
    if (first && this._selectedServerId === 0) this.selectServer(first.id);
    return this._serverList;
  }

  getSelectedServer(): GameServer | null {
    return this.find(this._selectedServerId);
  }

  /** Makes it the target of the next log-in too. */
  selectServer(id: number): GameServer | null {
    const server = this.find(id);
    if (!server) {
      this.logWarn(TAG, `未找到服务器 id=${id}`);
      return null;
    }
    this._selectedServerId = id;
    SeletServerModel.currentServerSn = id;
    return server;
  }

  seletServer(id: number, onConnected?: () => void): void {
    const server = this.selectServer(id);
    if (server) SeletServerModel.connectServer(server, onConnected);
  }

  private find(id: number): GameServer | null {
    return this._serverList.find((server) => server.id === id) ?? null;
  }
}
