import {
  BindModel,
  Context,
  EnvironmentService,
  type Observable,
  openScreen,
  ViewKeys,
  ViewModelBase,
} from "#framework";
import { withoutSecrets } from "#net";
import { SdkService } from "#platform";
import { StartupService } from "../StartupService";
import { LoginModel } from "./LoginModel";
import { SeletServerModel } from "./SeletServerModel";

const TAG = "LoginViewModel";

@BindModel(LoginModel)
export class LoginViewModel extends ViewModelBase<LoginModel> {
  readonly openId: Observable<string> = this.model.channelUserId;
  private isClosed = false;

  override dispose(): void {
    this.isClosed = true;
  }

  /** Whatever goes wrong ends the attempt with a line in the log; the player may tap again. */
  async loginRequest(): Promise<void> {
    this.logInfo(TAG, "点击登录");
    if (Context.getService(EnvironmentService)?.isProduction) await this.loginWithPlatform();
    else if (this.model.prepareDevLogin()) openScreen(ViewKeys.SeletServerView);
  }

  playerListRequest(): void {
    this.logInfo(TAG, "请求角色列表");
    this.model.playerListRequest();
  }

  /** True when players must stay out: then they learn why. */
  tryOpenMaintenanceAnnouncement(): boolean {
    const startup = Context.getService(StartupService);
    if (!startup?.shouldBlockLoginByServerState()) return false;
    openScreen(ViewKeys.AnnouncementView, { notice: startup.getStartupAnnouncement() });
    return true;
  }

  private async loginWithPlatform(): Promise<void> {
    if (this.tryOpenMaintenanceAnnouncement() || !(await this.prepareCredential())) return;
    // An earlier attempt has led into the game meanwhile: a new connection would end that session and start none.
    if (this.isClosed) return;
    const server = SeletServerModel.getLoginServer();
    if (!server) {
      this.tryOpenMaintenanceAnnouncement();
      this.logWarn(TAG, "未找到可用正式服务器");
      return;
    }
    SeletServerModel.connectServer(server, () => {
      this.logInfo(TAG, "已连接正式服，开始登录");
      LoginModel.sendLoginRequest();
    });
  }

  private async prepareCredential(): Promise<boolean> {
    const sdk = Context.getService(SdkService);
    if (!sdk) {
      this.logWarn(TAG, "未初始化 SDK 服务，无法正式环境登录");
      return false;
    }
    try {
      const result = await sdk.login();
      if (!result.success) {
        this.logWarn(TAG, "SDK 登录失败:", result.errMsg ?? { platform: result.platform });
        return false;
      }
      if (sdk.isTapTapPlatform()) {
        const { success, errMsg, message, code } = await sdk.verifyCompliance(result);
        if (!success) {
          this.logWarn(TAG, "TapTap 合规认证未通过:", errMsg ?? message ?? { code });
          return false;
        }
      }
      return this.model.prepareSdkLogin(result);
    } catch (error) {
      // A native platform rejects with its whole answer.
      this.logWarn(TAG, "SDK 登录异常:", withoutSecrets(error));
      return false;
    }
  }
}
