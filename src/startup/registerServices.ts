import {
  AudioService,
  DeviceService,
  FuncOpenService,
  GamePrefService,
  JsonReader,
  LocalizationService,
  PlayerPrefService,
  TableReaderService,
  UICommonService,
} from "#data";
import {
  Context,
  CustomViewLoadingUI,
  EnvironmentService,
  ErrorService,
  LoggerService,
  logger,
  RedDotService,
  RedPointCheckService,
  RichToast,
  RuntimeEnvironment,
  ToastService,
  ViewService,
  ViewType,
} from "#framework";
import {
  ClientApiService,
  HeartbeatService,
  HttpService,
  PendingRequestService,
  ProtobufService,
  ReConnectViewUI,
  WebSocketService,
} from "#net";
import { AdSkipService, createSdkConfig, SdkService, TapTapShareService } from "#platform";
import { AutoBattleService } from "#screens/battle/auto/AutoBattleService";
import { GuideService } from "#screens/guide/GuideService";
import { FightUpdateService } from "#screens/lobby/fightUpdate/FightUpdateService";
import { GameLifecycleService } from "./GameLifecycleService";
import { LAUNCH_SCENE } from "./loading/opening";
import { StartupService } from "./StartupService";
import { HotUpdateService } from "./update/HotUpdateService";

const log = logger("Launcher");
const DEFAULT_BGM = "BGM";

/**
 * Every service of the game. `RedPointCheckService` needs `RedDotService` when it is made, and `AudioService` needs
 * `GamePrefService`; all others look for each other when they are called.
 */
export function registerServices(): void {
  // 1. The log, the session and the screens.
  register(new LoggerService());
  register(new ProtobufService());
  const session = register(new WebSocketService());
  register(new PendingRequestService());
  register(new HttpService());
  register(new RedDotService());
  register(new RedPointCheckService());
  const screens = register(new ViewService({ ViewLoadingUIClass: CustomViewLoadingUI }));
  register(new ToastService(RichToast));
  register(new FightUpdateService());

  // 2. The tables, the player, the settings.
  register(new TableReaderService({ TableReaderClass: JsonReader, bundleName: "config", pathPrefix: "" }));
  register(new PlayerPrefService());
  register(new UICommonService());
  register(new GamePrefService());
  playDefaultBgm(register(new AudioService({ bundleName: "audio", pathPrefix: "" })));
  register(new DeviceService());

  // 3. The run of the game.
  register(new EnvironmentService({ environment: environmentOfBuild() }));
  register(new GameLifecycleService({ launchSceneName: LAUNCH_SCENE }));
  register(new GuideService());
  register(new FuncOpenService());
  register(new HeartbeatService());
  register(new ErrorService());
  register(new AutoBattleService());
  register(new TapTapShareService());
  register(new HotUpdateService());
  register(new AdSkipService());
  register(new LocalizationService());
  register(new ClientApiService());
  register(new StartupService());

  // 4. The platform starts by itself, and everybody who needs it waits for it.
  const sdk = register(new SdkService(createSdkConfig()));
  sdk.init().catch((error) => warn("SdkService init failed", error));

  // 5. What the player sees while the connection is lost.
  const overlay = new ReConnectViewUI(screens.getViewLoadingUI().canvas);
  screens.getLayerNode(ViewType.RECONNECT).add(overlay.node);
  session.setReconnectView(overlay);
}

type Ending = { onDestroy?(): void; destroy?(): void; dispose?(): void };

/** Ends the service whose place it takes, which would go on listening after a reload of the launch scene. */
function register<T extends object>(service: T): T {
  const container = Context.getContainer();
  const before = container.resolve(service.constructor as new () => T) as Ending | null;
  if (before?.constructor === service.constructor) {
    if (before.onDestroy) before.onDestroy();
    else if (before.destroy) before.destroy();
    else before.dispose?.();
  }
  container.register(service);
  return service;
}

/** `npm start` serves the `develop` environment; whatever else is built is for players. */
function environmentOfBuild(): RuntimeEnvironment {
  return import.meta.env.MODE === RuntimeEnvironment.Develop
    ? RuntimeEnvironment.Develop
    : RuntimeEnvironment.Production;
}

function playDefaultBgm(audio: AudioService): void {
  audio.playBgm(DEFAULT_BGM).catch((error) => warn(`播放默认 BGM 失败: ${DEFAULT_BGM}`, error));
}

function warn(...values: unknown[]): void {
  log.warn(...values);
}
