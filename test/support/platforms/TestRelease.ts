/*
 * Builds the game once and holds what the simulated phones share: the output folder, the update
 * key, a running game server and a browser. The server starts first, because its settings are
 * built into the game. `close` ends all of it, so the phones have to be closed before. `scriptOf`
 * separately bundles the scripts that the phones put into a page or a worker.
 */
import { randomBytes } from "node:crypto";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build } from "esbuild";
import type { Browser } from "playwright-core";
import type { Plugin } from "vite";
import type { GameServer } from "#server/main";
import type { CredentialCheck } from "#server/session";
import { ROOT } from "#tools/assets/paths";
import { launchChromium } from "#tools/browser/chromium";
import { startGameServer } from "#tools/browser/gameServer";
import { buildRelease } from "#tools/release/buildRelease";
import { completeSettings } from "#tools/release/settings";
import { UPDATE_URL } from "./updateServer";

const withProbe: Plugin = {
  name: "probe",
  enforce: "pre",
  // Adds the import to the two entry modules only; null leaves any other module as it is.
  // `enforce: "pre"` lets this see the source before Vite's own transforms.
  transform: (code, id) => (/\/src\/(main|miniGame)\.ts$/.test(id) ? `${code}\nimport "#test/platforms/probe";` : null),
};

/** Each channel takes only its own platform's proof, and the stand-ins put the account's name into it. */
const checkCredentials: CredentialCheck = ({ channel_id, douyin, taptap, wx }) =>
  ({ 101: douyin?.code, 102: taptap?.kid, 103: wx?.code })[channel_id ?? 0];

/** What `npm run build` makes, as version 1 in a temporary folder, with a game server and a browser for it. */
export class TestRelease {
  private constructor(
    readonly folder: string,
    readonly privateKey: string,
    readonly server: GameServer,
    readonly browser: Browser,
  ) {}

  static async build(): Promise<TestRelease> {
    const folder = mkdtempSync(join(tmpdir(), "release-"));
    // 32 random bytes, written as 64 hex digits, new for each build.
    const privateKey = randomBytes(32).toString("hex");
    const { server, settings: backEnd } = await startGameServer({ checkCredentials });
    const settings = completeSettings({
      ...backEnd,
      VITE_CLIENT_API_HOST: "",
      VITE_UPDATE_URL: UPDATE_URL,
      VITE_WECHAT_REWARD_AD_UNIT: "wechat-unit",
      VITE_DOUYIN_REWARD_AD_UNIT: "douyin-unit",
      UPDATE_PRIVATE_KEY: privateKey,
      UPDATE_VERSION: "1",
    });
    const building = buildRelease(join(ROOT, "build/bundles"), folder, { settings, plugins: [withProbe] });
    // The browser starts while the build is still running; a failure of either rejects the whole.
    const [browser] = await Promise.all([launchChromium(), building]);
    return new TestRelease(folder, privateKey, server, browser);
  }

  async close(): Promise<void> {
    await this.browser.close();
    await this.server.stop();
    // Last, when nothing serves from the folder any more. The disks that `StandInShell.install`
    // makes lie in it and go too.
    rmSync(this.folder, { recursive: true, force: true });
  }
}

/** A module of this folder as a plain script. */
export async function scriptOf(module: string): Promise<string> {
  const entryPoints = [join(ROOT, "test/support/platforms", module)];
  // `iife` with everything bundled, since neither a classic worker nor an init script can use
  // import statements. Nothing is written to disk: the single output is read from memory.
  const { outputFiles } = await build({ entryPoints, bundle: true, write: false, format: "iife", target: "es2022" });
  return outputFiles[0]!.text;
}
