import { Context, EnvironmentService, logger } from "#framework";
import { ClientApiService, type NoticeInfo } from "#net";
import { AnnouncementSource } from "#screens/settings/ports";
import { SeletServerModel } from "./login/SeletServerModel";

const log = logger("StartupService");
const TITLE = "公告";

/** What is known before anybody logs in: the servers, the announcement, and whether the game is open at all. */
export class StartupService extends AnnouncementSource {
  private task: Promise<void> | null = null;
  private _notice: NoticeInfo | null = null;
  /** The folder on the update server that holds the packages; set where the game is built. */
  readonly hotUpdatePackageUrl: string = import.meta.env?.VITE_UPDATE_URL ?? "";

  get notice(): NoticeInfo | null {
    return this._notice;
  }

  /** One fetch for the life of this service, whatever comes of it. Never rejects. */
  preloadStartupData(): Promise<void> {
    this.task ??= this.fetch();
    return this.task;
  }

  private async fetch(): Promise<void> {
    const api = Context.getService(ClientApiService);
    if (!api) return;
    try {
      await api.preloadStartupData();
      const { serverList, notice } = api;
      SeletServerModel.applyRemoteServerList(serverList);
      if (this.isProduction) SeletServerModel.selectDefaultLoginServer();
      this._notice = notice ?? null;
      const shown = { serverList, noticeTitle: notice?.title ?? "", noticeContent: notice?.content ?? "" };
      log.info("启动数据预取完成", shown);
    } catch (error) {
      log.warn("启动数据预取失败，服务器列表为空", error);
    }
  }

  /** Only production keeps players out; testers choose a server themselves. */
  shouldBlockLoginByServerState(): boolean {
    return this.isProduction && this.isTargetServerUnderMaintenance();
  }

  isTargetServerUnderMaintenance(): boolean {
    return SeletServerModel.isServerUnderMaintenance(SeletServerModel.getTargetLoginServer());
  }

  getStartupAnnouncement(): NoticeInfo {
    if (this.shouldBlockLoginByServerState()) return this.getTargetServerMaintenanceAnnouncement();
    return { title: this.noticeTitle, content: this._notice?.content ?? "" };
  }

  getTargetServerMaintenanceAnnouncement(): NoticeInfo {
    const name = SeletServerModel.getTargetLoginServer()?.name;
    const server = name?.trim() ? `【${name}】` : "当前服务器";
    const content = this._notice?.content?.trim() || `${server}正在维护，请稍后再试。`;
    return { title: this.noticeTitle, content };
  }

  getStartupAnnouncementTitle(): string {
    return this.getStartupAnnouncement().title;
  }

  getStartupAnnouncementContent(): string {
    return this.getStartupAnnouncement().content;
  }

  private get noticeTitle(): string {
    return this._notice?.title?.trim() || TITLE;
  }

  private get isProduction(): boolean {
    return Context.getService(EnvironmentService)?.isProduction ?? false;
  }
}
