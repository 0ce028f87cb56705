/*
 * Looks for an installed browser by listing candidate paths for the system and taking the first
 * that may be executed.
 */
import { accessSync, constants } from "node:fs";
import { homedir } from "node:os";
import { delimiter, join } from "node:path";

const COMMANDS = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable", "microsoft-edge"];
const MAC_APPLICATIONS = ["Chromium", "Google Chrome", "Microsoft Edge"];
const WINDOWS_PROGRAMS = [
  "Chromium/Application/chrome.exe",
  "Google/Chrome/Application/chrome.exe",
  "Microsoft/Edge/Application/msedge.exe",
];

/** The installed browser: from the setting CHROMIUM, else from this system's usual places; null when there is none. */
export function findChromium() {
  const set = process.env.CHROMIUM;
  // A path in CHROMIUM is the sole candidate: if it cannot be executed the result is null, and the
  // usual places are not tried.
  return (set ? [set] : usualPlaces()).find(isProgram) ?? null;
}

function usualPlaces() {
  const { env, platform } = process;
  if (platform === "win32") {
    return inEach([env.LOCALAPPDATA, env.ProgramFiles, env["ProgramFiles(x86)"]], WINDOWS_PROGRAMS);
  }
  const onPath = inEach((env.PATH ?? "").split(delimiter), COMMANDS);
  if (platform !== "darwin") return onPath;
  const programs = MAC_APPLICATIONS.map((name) => `${name}.app/Contents/MacOS/${name}`);
  return [...inEach(["/Applications", join(homedir(), "Applications")], programs), ...onPath];
}

/**
 * The programs form the outer loop, so an earlier program in a later folder wins over a later
 * program in an earlier one. `filter(Boolean)` drops unset variables and empty entries of PATH.
 */
function inEach(folders, programs) {
  return programs.flatMap((program) => folders.filter(Boolean).map((folder) => join(folder, program)));
}

function isProgram(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
