import {
  app,
  Box,
  type EditBox,
  type GameNode,
  type Label,
  registerComponent,
  type Sprite,
  type Step,
  tween,
} from "#engine";
import {
  Binder,
  BindViewModel,
  Context,
  EditBoxAdapter,
  EnvironmentService,
  EventTrigger,
  GameEvent,
  toast,
  ViewBase,
} from "#framework";
import { healthNotice } from "./healthNotice";
import { LoginModel } from "./LoginModel";
import { LoginViewModel } from "./LoginViewModel";
import { SeletServerModel } from "./SeletServerModel";

const OPEN = { text: "流畅", color: { r: 123, g: 214, b: 90, a: 255 } };
const CLOSED = { text: "维护", color: { r: 232, g: 72, b: 60, a: 255 } };
/** Height of the account box with its gap. */
const ACCOUNT_ROW = 98;
/** All that can be touched comes in as one piece. */
const ARRIVAL = { of: ["panel", "nameEditBox", "serverRow", "btnLogin"], rise: 48, sec: 0.25 };

/** The door to the game. In production it opens by itself; testers type an account and choose a server. */
@BindViewModel(LoginViewModel)
export class LoginView extends ViewBase<LoginViewModel> {
  nameEditBox!: EditBox;
  notice: Label | null = null;
  panel!: GameNode;
  serverName!: Label;
  serverState!: Label;
  serverLamp!: Sprite;
  chooseHint!: GameNode;

  private autoLoginStarted = false;

  onCreate(): void {
    Binder.bindTwoWay(this.viewModel.openId, new EditBoxAdapter(this.nameEditBox));
    EventTrigger.on(GameEvent.LoginSuccess, this.onLoginSuccess, this);
    if (this.notice) this.notice.text = healthNotice.text;
    if (this.isProduction) this.leaveOutAccount();
    this.arrive();
  }

  override onShow(): void {
    this.showServer();
    this.loginByItself();
  }

  onClickLogin(): void {
    if (this.nameEditBox.node.shown && !this.viewModel.openId.value.trim()) this.pointToAccount();
    void this.viewModel.loginRequest();
  }

  /** The way to the list of servers leads through the account. In production there is nothing to choose. */
  onClickServer(): void {
    if (!this.isProduction) this.onClickLogin();
  }

  onClickOpenUrl(): void {
    if (healthNotice.url) app.openUrl(healthNotice.url);
  }

  onLoginSuccess(): void {
    this.viewModel.playerListRequest();
  }

  /** Once for each screen, unless the last session ended with a reason that the player should read first. */
  private loginByItself(): void {
    if (!this.isProduction || this.autoLoginStarted) return;
    const reason = LoginModel.consumeBlockedAutoLoginReason();
    if (reason) {
      toast(reason);
      return;
    }
    this.autoLoginStarted = true;
    void this.viewModel.loginRequest();
  }

  private showServer(): void {
    const server = SeletServerModel.getTargetLoginServer();
    const { text, color } = SeletServerModel.isServerUnderMaintenance(server) ? CLOSED : OPEN;
    this.serverName.text = server?.name ?? "暂无服务器";
    this.serverState.node.x = this.serverName.node.x + this.serverName.node.ensureComponent(Box).width + 20;
    this.serverState.text = server ? text : "";
    this.serverState.color = color;
    this.serverLamp.color = color;
  }

  private leaveOutAccount(): void {
    this.nameEditBox.node.active = false;
    this.chooseHint.active = false;
    const box = this.panel.ensureComponent(Box);
    box.setSize(box.width, box.height - ACCOUNT_ROW);
    this.panel.y -= ACCOUNT_ROW / 2;
  }

  /** The box shakes its head: something is missing here. */
  private pointToAccount(): void {
    const steps = [-12, 10, -6, 0].map((x): Step => ({ to: { x }, sec: 0.06, ease: "sineInOut" }));
    tween(this.nameEditBox.node, steps);
  }

  private arrive(): void {
    for (const name of ARRIVAL.of) {
      const node = this.node.findByPath(name)!;
      const { y } = node;
      node.y = y - ARRIVAL.rise;
      tween(node, [{ to: { y }, sec: ARRIVAL.sec, ease: "cubicOut" }]);
    }
  }

  private get isProduction(): boolean {
    return Context.getService(EnvironmentService)?.isProduction ?? false;
  }
}

registerComponent("LoginView", LoginView, [
  "nameEditBox",
  "notice",
  "panel",
  "serverName",
  "serverState",
  "serverLamp",
  "chooseHint",
]);
