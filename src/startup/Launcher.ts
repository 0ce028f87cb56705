/*
 * Sets up services, message handlers, the first screen and global input when its scene loads, and
 * takes the listeners and handlers away again when it is destroyed. Server messages arrive as
 * `OnProtoMessage` events and go through `ProtoHandlerMgr` to the registered handlers. The order
 * in `onLoad` matters, because the later steps look up services that `initServices` has
 * registered. The launch scene can be loaded again within one run, so what `onLoad` hooks up must
 * be undone in `onDestroy`.
 */
import { AudioService } from "#data";
import { Component, type GameNode, keys, registerComponent } from "#engine";
import {
  Context,
  EnvironmentService,
  ErrorService,
  EventTrigger,
  logger,
  openScreen,
  ViewKeys,
  ViewService,
} from "#framework";
import { HeartbeatService, withoutSecrets } from "#net";
import { GameLifecycleService } from "./GameLifecycleService";
import { ActivityProtoHandler } from "./handlers/ActivityProtoHandler";
import { BattleProtoHandler } from "./handlers/BattleProtoHandler";
import { GemShopProtoHandler } from "./handlers/GemShopProtoHandler";
import { ItemProtoHandler } from "./handlers/ItemProtoHandler";
import { LoginProtoHandler } from "./handlers/LoginProtoHandler";
import { PlayerProtoHandler } from "./handlers/PlayerProtoHandler";
import { ProtoHandlerMgr } from "./ProtoHandlerMgr";
import { registerServices } from "./registerServices";
import { StartupService } from "./StartupService";

const log = logger("Launcher");

/** Boots the game when the launch scene loads, and hands every server message to its handler from then on. */
export class Launcher extends Component {
  static instance: Launcher | null = null;

  private touchSoundRoot: GameNode | null = null;

  /** Nothing here waits: whatever takes time goes on by itself. */
  override onLoad(): void {
    Launcher.instance = this;
    EventTrigger.on("OnProtoMessage", this.onProtoMessage, this);
    // Must precede the steps below. Those that use `getService` would silently do nothing without
    // their service, and `openLoadingUI` requires its own.
    this.initServices();
    Context.getService(ErrorService)?.initGlobalCapture();
    this.initProtoHandlers();
    this.requestStartupData();
    this.openLoadingUI();
    this.initTouchSound();
    this.initKeyboardShortcuts();
  }

  override onDestroy(): void {
    Context.getService(HeartbeatService)?.dispose();
    Context.getService(ErrorService)?.disposeGlobalCapture();
    // The arguments match those of `on` in `initTouchSound`. The root is kept in a field so that
    // the listener is removed from the same node that got it.
    this.touchSoundRoot?.off("start", this.onGlobalTouchStart, this, true);
    this.touchSoundRoot = null;
    keys.down.off(this.onKeyDown, this);
    EventTrigger.off("OnProtoMessage", this.onProtoMessage, this);
    // The registry outlives this component, and a new launch scene registers its handlers afresh.
    ProtoHandlerMgr.clear();
  }

  initServices(): void {
    registerServices();
  }

  initProtoHandlers(): void {
    ProtoHandlerMgr.register(new LoginProtoHandler());
    ProtoHandlerMgr.register(new PlayerProtoHandler());
    ProtoHandlerMgr.register(new BattleProtoHandler());
    ProtoHandlerMgr.register(new ItemProtoHandler());
    ProtoHandlerMgr.register(new GemShopProtoHandler());
    ProtoHandlerMgr.register(new ActivityProtoHandler());
  }

  /** The loading screen waits for this answer, which can travel while that screen's pictures load. */
  private requestStartupData(): void {
    // `void` marks the promise as left alone on purpose: awaiting it would hold up the opening of
    // the loading screen.
    void Context.getService(StartupService)?.preloadStartupData();
  }

  openLoadingUI(): void {
    Context.requireService(ViewService).openUI(ViewKeys.LoadingView);
  }

  /** The only way from a received message to its handler. */
  onProtoMessage(protoId: number, body: object, errorCode = 0): void {
    // Messages are logged only outside production, and the body passes through `withoutSecrets`
    // first.
    if (!Context.getService(EnvironmentService)?.isProduction) {
      log.info("收到协议, ProtoID:", protoId, "Body:", withoutSecrets(body));
    }
    // False means that no handler took the id. The message is then dropped with a warning, and
    // later ones are still dispatched.
    if (!ProtoHandlerMgr.dispatch(protoId, body, errorCode)) {
      log.warn("未找到协议处理器, ProtoID:", protoId);
    }
  }

  /** Every touch is heard, whoever takes it. */
  initTouchSound(): void {
    const root = Context.getService(ViewService)?.getViewLoadingUI().canvas.node;
    // Without a canvas only the touch sound is missing; the boot goes on.
    if (!root) {
      log.warn("注册全局点击音效失败: Canvas 节点不存在");
      return;
    }
    this.touchSoundRoot = root;
    root.on("start", this.onGlobalTouchStart, this, true);
  }

  onGlobalTouchStart(): void {
    // A sound that fails to play is logged, so that the rejection doesn't surface as an unhandled
    // error at every touch.
    Context.requireService(AudioService)
      .playOneShot("button")
      .catch((error) => log.warn("播放全局点击音效失败:", error));
  }

  initKeyboardShortcuts(): void {
    keys.down.on(this.onKeyDown, this);
  }

  private onKeyDown(key: string): void {
    // The shortcuts work in development only; without an environment service they are off too.
    if (!Context.getService(EnvironmentService)?.isDevelop) return;
    // Pressing Escape again during a restart has no effect, as `relogin` returns while one is
    // under way.
    if (key === "Escape") Context.getService(GameLifecycleService)?.relogin("keyboard escape");
    if (key === "F3") openScreen(ViewKeys.FirstAdGetRewardView);
    if (key === "KeyG") openScreen(ViewKeys.GMView);
  }
}

registerComponent("Launcher", Launcher);
