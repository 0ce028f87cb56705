/*
 * Plays the native side for a page that runs in an ordinary browser. `install` lays out a
 * temporary disk and starts one HTTP server, which tries each request as a shell call, then as an
 * update download, then as a file of the disk. Calls act on that disk or are recorded for the test
 * to inspect. `install` has to finish before `launch`, which can be repeated on the same disk to
 * play a restart.
 */
import * as fs from "node:fs";
import type { Server } from "node:http";
import { join } from "node:path";
import { buffer } from "node:stream/consumers";
import type { Page } from "playwright-core";
import { filesIn } from "#tools/assets/paths";
import { filesOf, type Handler, serve } from "#tools/browser/files";
import { Phone, WINDOW } from "./Phone";
import { scriptOf, type TestRelease } from "./TestRelease";
import { UPDATES_PATH } from "./updateServer";

/** A native application with the released page installed in it, its own files, and an update server. */
export class StandInShell extends Phone {
  /** What came over the bridge, in order. */
  readonly bridgeCalls: { action: string; params: Record<string, string> }[] = [];
  /**
   * A restart asked for by the game is only counted. The page stays as it is until the test calls
   * `launch` again.
   */
  restarts = 0;
  /** The folder that the update server holds. */
  updates: string;
  /** The update server waits for this before it sends a file. */
  beforeDownload: (path: string) => unknown = () => {};

  private files!: { address: string; server: Server };

  private constructor(
    page: Page,
    release: TestRelease,
    /** The shell's whole file system. */
    private readonly disk: string,
    private readonly account: string,
  ) {
    super(page);
    this.updates = join(release.folder, "update");
  }

  static async install(release: TestRelease, account: string): Promise<StandInShell> {
    const disk = fs.mkdtempSync(join(release.folder, "phone-"));
    // A link, not a copy: a write below `shipped` would change the release's own page. The link
    // type matters only on Windows.
    fs.symlinkSync(join(release.folder, "page"), join(disk, "shipped"), "junction");
    fs.mkdirSync(join(disk, "writable"));
    const context = await release.browser.newContext({ viewport: WINDOW });
    const shell = new StandInShell(await context.newPage(), release, disk, account);
    // The handlers belong to the shell, so it is made first and gets `files` afterwards.
    shell.files = await serve(shell.answerCalls, shell.serveUpdates, filesOf(disk));
    // An init script runs before the page's own scripts on each navigation, so the game finds the
    // shell from its first line on.
    await context.addInitScript(await scriptOf("shell.page.ts"));
    return shell;
  }

  protected get scope(): Page {
    return this.page;
  }

  async launch(): Promise<void> {
    // Returns as soon as the response has begun, without waiting for the game to load; `shows`
    // does that waiting.
    await this.page.goto(`${this.files.address}shipped/index.html`, { waitUntil: "commit" });
  }

  /** Where a path of the shell lies on this machine. */
  fileAt(path: string): string {
    return join(this.disk, path);
  }

  override async close(): Promise<void> {
    await super.close();
    this.files.server.close();
  }

  private readonly serveUpdates: Handler = async (request, response, next) => {
    if (!request.url?.startsWith(`${UPDATES_PATH}/`)) return next();
    // Only the prefix goes and the slash stays: `${UPDATES_PATH}/a/b` becomes `/a/b`, looked up in
    // whatever folder `updates` names at that moment.
    request.url = request.url.slice(UPDATES_PATH.length);
    await this.beforeDownload(request.url);
    filesOf(this.updates)(request, response, next);
  };

  private readonly answerCalls: Handler = async (request, response, next) => {
    // `/call/exists?["writable/a"]`, with its arguments URI-encoded, gives the name `exists` and
    // one argument. Any other path leaves `name` undefined and goes on to the next handler.
    const [, name, args] = /^\/call\/(\w+)\?(.*)$/.exec(request.url ?? "") ?? [];
    if (!name) return next();
    try {
      const body = await buffer(request);
      // The body is added as the last argument: `write` takes it as its bytes, and the other calls
      // ignore it. An answer is not awaited, so the calls must be synchronous.
      const answer = Reflect.apply(this.calls[name]!, null, [...JSON.parse(decodeURIComponent(args!)), body]);
      response.end(JSON.stringify({ answer }));
    } catch (error) {
      // A failure, even an unknown name, is sent as data with a normal status, so that the page
      // can tell it from a lost request.
      response.end(JSON.stringify({ error: String(error) }));
    }
  };

  private readonly calls: Record<string, (...args: never[]) => unknown> = {
    list: (dir: string) => filesIn(this.fileAt(dir)).map((path) => `${dir}/${path}`),
    exists: (path: string) => fs.existsSync(this.fileAt(path)),
    makeDir: (path: string) => void fs.mkdirSync(this.fileAt(path), { recursive: true }),
    move: (from: string, to: string) => fs.renameSync(this.fileAt(from), this.fileAt(to)),
    remove: (path: string) => fs.rmSync(this.fileAt(path), { recursive: true }),
    // JSON cannot carry raw bytes, hence base64. A file that does not exist gives null, whereas
    // `remove` and `move` throw.
    read: (path: string) => (fs.existsSync(this.fileAt(path)) ? fs.readFileSync(this.fileAt(path), "base64") : null),
    write: (path: string, bytes: Buffer) => fs.writeFileSync(this.fileAt(path), bytes),
    openUrl: () => {},
    restart: () => this.restarts++,
    bridge: (action: string, params: Record<string, string>) => {
      this.bridgeCalls.push({ action, params });
      const accessToken = { kid: this.account, macKey: "key", tokenType: "mac", macAlgorithm: "hmac-sha-1" };
      // `kid` carries the account's name, because the credential check in `TestRelease` reads it
      // from there. Every action but `login` just succeeds.
      return action === "login" ? { openId: this.account, accessToken } : { success: true };
    },
  };
}
