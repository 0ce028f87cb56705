import { app, scenes } from "#engine";
import { Context, EnvironmentService, EventTrigger, GameEvent, logger } from "#framework";
import { Relogin, WebSocketService } from "#net";
import { HotUpdateService } from "./update/HotUpdateService";

const log = logger("GameLifecycleService");

/**
 * Takes the player back to the start after a session has ended. In production the application begins anew, so that
 * nothing of the last account is left; in development the launch scene is loaded again.
 */
export class GameLifecycleService extends Relogin {
  private restarting = false;

  constructor(private readonly settings: { launchSceneName: string }) {
    super();
  }

  /** @param reason for the log only */
  relogin(reason = "relogin"): void {
    if (!this.leaveSession("重新登录", reason)) return;
    if (Context.getService(EnvironmentService)?.isProduction) this.restartGame(reason);
    else this.reloadLaunchScene();
  }

  restartAfterHotUpdate(reason = "hot update finished"): void {
    if (!this.leaveSession("热更重启", reason)) return;
    const update = Context.getService(HotUpdateService);
    if (update?.inited) {
      log.info("使用 HotUpdateService.restartGame()");
      update.restartGame();
    } else if (Context.getService(EnvironmentService)?.isDevelop) {
      this.reloadLaunchScene();
    } else if (app.reloadPage) {
      app.reloadPage();
    } else {
      this.restartGame(reason);
    }
  }

  /** Ends the battle, then the connection. False while another restart is under way. */
  private leaveSession(what: string, reason: string): boolean {
    if (this.restarting) return false;
    this.restarting = true;
    const environment = Context.getService(EnvironmentService)?.environment ?? "unknown";
    log.info(`${what}: env=${environment}, reason=${reason}`);
    EventTrigger.dispatch(GameEvent.LeaveScene);
    Context.getService(WebSocketService)?.resetSession(reason);
    return true;
  }

  private restartGame(reason: string): void {
    app.restart().catch((error) => {
      this.restarting = false;
      log.warn(`game.restart failed: ${reason}`, error);
    });
  }

  private async reloadLaunchScene(): Promise<void> {
    await scenes.load(this.settings.launchSceneName);
    this.restarting = false;
    log.info("已回到登录流程");
  }
}
