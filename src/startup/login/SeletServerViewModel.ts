/*
 * Stands between the screen that lists the servers and the model behind it. A tap selects a
 * server, asks whether it is under maintenance, and then either opens an announcement or connects.
 * The log-in request goes out from the callback of the connection.
 */
import type { Color } from "#engine";
import { BindModel, Context, closeScreen, openScreen, ViewKeys, ViewModelBase } from "#framework";
import { StartupService } from "../StartupService";
import { LoginModel } from "./LoginModel";
import { type GameServer, SeletServerModel } from "./SeletServerModel";

const TAG = "SeletServerViewModel";

@BindModel(SeletServerModel)
export class SeletServerViewModel extends ViewModelBase<SeletServerModel> {
  readonly normalColor: Color = { r: 255, g: 255, b: 255, a: 255 };
  readonly selectedColor: Color = { r: 255, g: 223, b: 96, a: 255 };

  get serverList(): readonly GameServer[] {
    return this.model.serverList;
  }

  get selectedServerId(): number {
    return this.model.selectedServerId;
  }

  loadServerList(): readonly GameServer[] {
    return this.model.loadServerList();
  }

  /** Connects and logs in, unless the server is under maintenance. */
  seletServer(id: number): void {
    // The choice stands even if the server proves closed: the target of the next log-in has moved
    // to it by then.
    const server = this.model.selectServer(id);
    if (!server) return;
    const startup = Context.requireService(StartupService);
    if (startup.isTargetServerUnderMaintenance()) {
      openScreen(ViewKeys.AnnouncementView, { notice: startup.getTargetServerMaintenanceAnnouncement() });
      return;
    }
    // The list stays open until the callback runs, so a failed connection leaves the player where
    // he can tap again.
    SeletServerModel.connectServer(server, () => this.logIn());
  }

  private logIn(): void {
    try {
      closeScreen(ViewKeys.SeletServerView);
      this.logInfo(TAG, "已连接服务器，开始登录");
      LoginModel.sendLoginRequest();
    } catch (error) {
      this.logError(TAG, "连接后登录失败:", error);
    }
  }
}
