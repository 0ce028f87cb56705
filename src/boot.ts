// The first script of the production page. It finds the game's script, which an update may have replaced. No update
// replaces this one, so it does as little as it can.
import { findShell, locate } from "./engine/device/nativeShell";
import { MAIN_SCRIPT } from "./startup/update/packages";
import { mountUpdates } from "./startup/update/settle";

const shell = findShell();
if (shell) mountUpdates(shell.files, console.warn);
await import(/* @vite-ignore */ new URL(locate(MAIN_SCRIPT), document.baseURI).href);
