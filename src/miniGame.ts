// The entry of both mini-game packages. There is no DOM: everything comes from the runtime's global object.
import "./engine/miniGame/missingGlobals";
import { clock, scenes } from "./engine";
import { enterRuntime } from "./engine/miniGame/enterRuntime";
import { openRuntimeScreen, startFrames } from "./engine/render";
import { miniGameNetwork, type RuntimeNetwork } from "./net/miniGameNetwork";
import { setNetworkHost } from "./net/NetworkHost";
import "./screens";
import { opening } from "./startup";

async function start(): Promise<void> {
  const runtime = enterRuntime<RuntimeNetwork>();
  setNetworkHost(miniGameNetwork(runtime));
  opening.begin(clock.now());
  await openRuntimeScreen(runtime);
  startFrames();
  await scenes.load("game");
}

start().catch((error) => console.error("The game could not start:", error));
