import { scenes } from "./engine";
import { enterShell } from "./engine/device/enterShell";
import { findShell } from "./engine/device/nativeShell";
import { openPage, startFrames } from "./engine/render";
import "./screens";
import { opening, requestBundles } from "./startup";

enterShell();
opening.begin(performance.timeOrigin);
// A shell may update its bundles first; a browser need not wait for that.
if (!findShell()) requestBundles();
const page = await openPage(document.querySelector("canvas")!);
startFrames();
if (import.meta.env.MODE === "develop") (await import("./console")).openConsole(page);
await scenes.load("game");
