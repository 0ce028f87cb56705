import { scenes } from "./engine";
import { enterShell } from "./engine/device/enterShell";
import { openPage, startFrames } from "./engine/render";
import "./screens";
import { opening } from "./startup";

enterShell();
opening.begin(performance.timeOrigin);
const page = await openPage(document.querySelector("canvas")!);
startFrames();
if (import.meta.env.MODE === "develop") (await import("./console")).openConsole(page);
await scenes.load("game");
