/*
 * Runs the update service from check to restart on a headless engine, with native files and a
 * server that live only for the test. Before a test, version 1 of the packages is shipped and
 * published, and the update events are written to a shared list. A test then publishes something
 * newer, makes a service and looks at the events, the requests and the files that the search paths
 * lead to. A new start is played by files.restart() followed by makeService(), because init()
 * itself settles files and restores paths. Interruptions come from files.left, a budget of file
 * changes that also silences the network once it is used up.
 */
import { rmSync } from "node:fs";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { setNativeFiles } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context, EventTrigger, GameEvent, LoggerService } from "#framework";
import { HttpService, type IRequestAdapter } from "#net";
import { HotUpdateService } from "./HotUpdateService";
import { openManifest } from "./manifest";
import { PackageDownloads } from "./PackageDownloads";
import { PackageUpdateState } from "./PackageUpdateState";
import { PACKAGES } from "./packages";
import { mountUpdates } from "./settle";
import { PUBLIC_KEY, ship, signedManifest, TestFiles, TestServer } from "./testPackages";

const OLD = { "bundles/config/a.json": "old a", "bundles/config/b.json": "old b", "bundles/config/c.json": "kept" };
/**
 * Against OLD, a and b change, c stays and d is added, so an update has three files to fetch out
 * of four.
 */
const NEW = {
  ...OLD,
  "bundles/config/a.json": "new a",
  "bundles/config/b.json": "new b",
  "bundles/config/d.json": "d",
};

let game: HeadlessGame;
let files: TestFiles;
let server: TestServer;
const events: string[] = [];

beforeEach(async () => {
  game = await startHeadless();
  files = new TestFiles();
  server = new TestServer();
  setNativeFiles(files);
  // The server offers the version that is already shipped, so a package that a test does not
  // publish again ends as AlreadyUpToDate and its empty contents are not asked for.
  for (const name of PACKAGES) {
    ship(files, name, name === "config" ? OLD : { [`${name}.js`]: `${name} 1` });
    server.publish(name, 1, {});
  }
  for (const level of ["info", "warn", "error"] as const) vi.spyOn(console, level).mockImplementation(() => {});
  Context.getContainer().register(new LoggerService());
  const request: IRequestAdapter["request"] = ({ url }, done, fail) => {
    // Once the budget is gone the process counts as dead: neither callback is called, and the run
    // that waits for the answer stays pending.
    if (files.left < 1) return;
    try {
      // For a Uint8Array, slice() copies into a buffer of exactly its length; the buffer behind a
      // view could hold more bytes than the answer.
      done({ statusCode: 200, header: {}, data: server.answer(url).slice().buffer });
    } catch (error) {
      fail({ errMsg: String(error), errCode: 404, exception: error });
    }
  };
  Context.getContainer().register(new HttpService({ request }));
  events.length = 0;
  const ear = { destroy() {} };
  // Counts through the numeric enum, so the update events must stay next to each other, from
  // HotUpdateCheckStart to HotUpdateFailed, to be heard here.
  for (let event = GameEvent.HotUpdateCheckStart; event <= GameEvent.HotUpdateFailed; event++) {
    const hear = (payload?: { bundleName: string; state?: number }) => {
      // Compared with undefined because Idle is 0. A HotUpdateFailed for common with state 3
      // becomes "Failed common RemoteVersionUnreadable"; an event without a payload is trimmed to
      // its name.
      const state = payload?.state === undefined ? "" : ` ${PackageUpdateState[payload.state]}`;
      events.push(`${GameEvent[event].slice("HotUpdate".length)} ${payload?.bundleName ?? ""}${state}`.trim());
    };
    EventTrigger.on(event, hear as () => void, ear);
  }
});
afterEach(() => {
  setNativeFiles(null);
  EventTrigger.offAll();
  Context.getContainer().dispose();
  vi.restoreAllMocks();
  for (const folder of [files.writableDir, files.shipped]) rmSync(folder, { recursive: true });
});

function makeService(): HotUpdateService {
  // A new PackageDownloads each time, so no updater survives from an earlier start and only files
  // and storage carry anything over.
  const service = new HotUpdateService(new PackageDownloads({ mainPackage: "build-in", publicKey: PUBLIC_KEY }));
  service.init({ packageUrl: "https://updates.test" });
  return service;
}

/**
 * Gives the contents in the order a, b, c, d, since overwriting a spread key keeps its place. A
 * file that is not found reads as null.
 */
const config = () => Object.keys(NEW).map((path) => files.text(path));

test("only what has changed is fetched, and one package that fails stops nothing", async () => {
  server.publish("config", 2, NEW);
  server.publish("audio", 2, { "audio.js": "audio 2" });
  server.files.delete("common/version.json");
  const { needRestart } = await makeService().checkAndUpdate();
  expect(needRestart).toBe(false);
  // Progress is left out, so the list fixes the order of the packages and the outcome of each.
  // AllComplete still comes after the failure of common.
  expect(events.filter((event) => !event.startsWith("Progress"))).toEqual([
    "CheckStart",
    "AlreadyUpToDate build-in",
    "NewVersionFound audio",
    "BundleComplete audio",
    "AlreadyUpToDate battle",
    "Failed common RemoteVersionUnreadable",
    "NewVersionFound config",
    "BundleComplete config",
    "AlreadyUpToDate ui",
    "AllComplete",
  ]);
  expect(config()).toEqual(["new a", "new b", "kept", "d"]);
  // The three are a, b and d; c is the same in both versions.
  expect(server.asked.filter((path) => path.startsWith("config/files"))).toHaveLength(3);

  // The next start finds it all, without asking for more than the versions.
  files.restart();
  server.asked.length = 0;
  await makeService().checkAndUpdate();
  expect(config()).toEqual(["new a", "new b", "kept", "d"]);
  expect(server.asked.every((path) => path.endsWith("version.json"))).toBe(true);
});

test("the running code is replaced by a restart", async () => {
  server.publish("build-in", 2, { "build-in.js": "build-in 2" });
  const service = makeService();
  expect(await service.checkAndUpdate()).toEqual({ needRestart: true });
  // The main package has been downloaded but not moved, so the running code still reads its old
  // files until restartGame().
  expect(files.text("build-in.js")).toBe("build-in 1");
  service.restartGame();
  expect([files.text("build-in.js"), game.restarts]).toEqual(["build-in 2", 1]);
  files.restart();
  expect(await makeService().checkAndUpdate()).toEqual({ needRestart: false });
  expect(files.text("build-in.js")).toBe("build-in 2");
});

test("wherever an update is cut off, the next start has all of the old or all of the new, and ends with the new", async () => {
  server.publish("config", 2, NEW);
  server.publish("build-in", 2, { "build-in.js": "build-in 2", "more.js": "more 2" });
  let cuts = 0;
  // Each pass lets one more change through than the last, until a run completes with some of its
  // budget left. The number of the pass stands in the expectations so that a failure names its
  // cut.
  for (let finished = false; !finished; cuts++) {
    // Back to the shipped state: the downloads go, and the new headless engine drops the stored
    // search paths of the pass before.
    for (const dir of files.list(files.writableDir)) rmSync(dir, { recursive: true, force: true });
    await startHeadless();
    files.restart();

    // 1. A run that dies after so many changes.
    const dying = makeService();
    // Set after makeService(), so that the cut falls into the download or the move and not into
    // the start.
    files.left = cuts + 1;
    const run = dying.checkAndUpdate().then(({ needRestart }) => needRestart && dying.restartGame());
    // A dead run may never settle, so the timer answers for it after 30 ms. A run that settles
    // with nothing left counts as cut off too, which costs one more pass.
    finished = await Promise.race([
      run.then(() => files.left >= 1),
      new Promise<false>((no) => setTimeout(no, 30, false)),
    ]);

    // 2. The next start: the storage and the files are what they were at that moment.
    files.restart();
    const next = makeService();
    const [a, b, , d] = config();
    // The content of a decides which complete set is expected, so a new a beside an old b fails.
    // The skipped c is the same in both.
    expect([cuts, [a, b, d]]).toEqual([cuts, a === "new a" ? ["new a", "new b", "d"] : ["old a", "old b", null]]);
    expect([cuts, files.text("more.js")]).toEqual([cuts, files.text("build-in.js") === "build-in 2" ? "more 2" : null]);

    // 3. It brings everything to its end.
    if ((await next.checkAndUpdate()).needRestart) next.restartGame();
    files.restart();
    expect(await makeService().checkAndUpdate()).toEqual({ needRestart: false });
    expect([cuts, config(), files.text("build-in.js")]).toEqual([cuts, ["new a", "new b", "kept", "d"], "build-in 2"]);
  }
  // Keeps the loop from passing after only a few cuts, as it would if changes were no longer
  // counted.
  expect(cuts).toBeGreaterThan(15);
});

test("a newer application from the store is not hidden by what was downloaded for the old one", async () => {
  server.publish("config", 2, NEW);
  server.publish("build-in", 2, { "build-in.js": "build-in 2" });
  const old = makeService();
  await old.checkAndUpdate();
  old.restartGame();

  ship(files, "config", OLD, 3);
  ship(files, "build-in", { "build-in.js": "build-in 3" }, 3);
  // The system starts it among the downloaded files, and it dies while it clears them away.
  const start = () => {
    // The download folder comes first here, so a leftover of version 2 would win over the shipped
    // version 3.
    files.restart();
    files.searchPaths = [`${files.writableDir}/hot-update`, files.shipped];
  };
  start();
  // The first start breaks off after three changes, and the second has to finish the clearing.
  files.left = 3;
  makeService();
  start();
  const service = makeService();
  expect([config(), files.text("build-in.js")]).toEqual([["old a", "old b", "kept", null], "build-in 3"]);
  // The server has nothing above version 2. The restart is needed because settling replaced the
  // main package while its older code was already running.
  expect(await service.checkAndUpdate()).toEqual({ needRestart: true });
  service.restartGame();
  start();
  expect(await makeService().checkAndUpdate()).toEqual({ needRestart: false });
  expect(files.text("build-in.js")).toBe("build-in 3");
});

test("an application from the store that is older than the download still ends with the downloaded version", async () => {
  // Version 3 takes version 2 back, so a player of version 1 has nothing to fetch for it.
  server.publish("config", 3, OLD);
  await makeService().checkAndUpdate();

  // The shipped a and b now differ from version 3, although version 3 needed no download before,
  // so the next check has to fetch them.
  ship(files, "config", NEW, 2);
  files.restart();
  mountUpdates(files, console.warn);
  await makeService().checkAndUpdate();
  // d is not compared: the shipped version 2 has one, and version 3 does not list it.
  expect(config().slice(0, 3)).toEqual(Object.values(OLD));
});

test("downloads that the installed version no longer has are removed at the next start", async () => {
  // The index plus 2 gives versions 2 and 3.
  for (const [version, contents] of [NEW, { ...OLD, "bundles/config/a.json": "newest a" }].entries()) {
    server.publish("config", version + 2, contents);
    await makeService().checkAndUpdate();
    files.restart();
    mountUpdates(files, console.warn);
  }
  // Version 3 wants the shipped b again, which shows only once the downloaded "new b" is gone; d
  // has no shipped file to fall back on.
  expect(config()).toEqual(["newest a", "old b", "kept", null]);
});

test("a placeholder as the public key lets no forged manifest in", async () => {
  // The manifest comes from a properly signed one, so only the signature and the key can be the
  // reason for the rejection.
  const { manifest } = JSON.parse(new TextDecoder().decode(signedManifest("config", 2, NEW)));
  // The curve's neutral point: as a key, it fits this signature under the lenient rules, whatever the text.
  const neutral = "01".padEnd(64, "0");
  const forged = new TextEncoder().encode(JSON.stringify({ manifest, signature: neutral.padEnd(128, "0") }));
  await expect(openManifest(forged, "config", neutral)).rejects.toThrow("not signed by us");
});

test("the boot script completes a cut-off installation and finds the updates, also with the storage lost", async () => {
  server.publish("build-in", 2, { "build-in.js": "build-in 2", "more.js": "more 2" });
  const service = makeService();
  await service.checkAndUpdate();
  // Enough for build-in.js to be moved but not more.js. restartGame() logs the failed move instead
  // of throwing.
  files.left = 4;
  service.restartGame();
  expect([files.text("build-in.js"), files.text("more.js")]).toEqual(["build-in 2", null]);

  await startHeadless();
  files.restart();
  mountUpdates(files, console.warn);
  // Checked before a service exists, so it is mountUpdates alone that finished the move.
  expect([files.text("build-in.js"), files.text("more.js")]).toEqual(["build-in 2", "more 2"]);
  expect(await makeService().checkAndUpdate()).toEqual({ needRestart: false });
});

// The first three rows have the wrong key, package or version. The other four are signed correctly
// for config 2 and differ in their paths, so a good signature alone does not let a file through.
test.each([
  ["another key", signedManifest("config", 2, NEW, new Uint8Array(32).fill(8))],
  ["another package", signedManifest("ui", 2, NEW)],
  ["an old version", signedManifest("config", 1, NEW)],
  ["a way out of the folder", signedManifest("config", 2, { "bundles/../../evil.js": "x" })],
  ["an absolute path", signedManifest("config", 2, { "/etc/evil": "x" })],
  ["a drive", signedManifest("config", 2, { "C:\\evil": "x" })],
  ["the list of what is installed", signedManifest("config", 2, { "manifests/ui.json": "x" })],
])("nothing is taken from a manifest with %s", async (_, manifest) => {
  // Version 2 is still announced, so the update gets as far as the manifest and stops there.
  server.publish("config", 2, NEW, manifest);
  await makeService().checkAndUpdate();
  expect(events).toContain("Failed config RemoteManifestUnreadable");
  expect(config()).toEqual(["old a", "old b", "kept", null]);
});

test("a file that is not what was published is not put in place", async () => {
  server.publish("config", 2, NEW);
  for (const path of server.files.keys())
    if (path.startsWith("config/files")) server.files.set(path, new Uint8Array(5));
  await makeService().checkAndUpdate();
  // The first "Failed" is the event and the second the state: the manifest was accepted, and the
  // package failed on its files.
  expect(events).toContain("Failed config Failed");
  expect(config()).toEqual(["old a", "old b", "kept", null]);
});

test("stored search paths outside of the application's own folders are not followed", async () => {
  const own = `${files.writableDir}/hot-update`;
  const { safeStorage } = await import("#data");
  const store = (value: unknown) => safeStorage.setItem("HotUpdateSearchPaths", JSON.stringify(value));
  // Kept are the application's own folders in their stored order, with the shipped one added if it
  // is missing. A path that leaves through "..", a number or a value that is no list is dropped.
  for (const [stored, followed] of [
    [
      ["/elsewhere", own, `${files.writableDir}/../evil`, files.shipped, 5],
      [own, files.shipped],
    ],
    [
      [own, "/where the application was before"],
      [own, files.shipped],
    ],
    [["/elsewhere"], [files.shipped]],
    [{}, [files.shipped]],
  ]) {
    files.restart();
    store(stored);
    makeService();
    expect(files.searchPaths).toEqual(followed);
  }
});

test("elsewhere than in the native application there is nothing to do, and runs never overlap", async () => {
  await expect(new HotUpdateService().checkAndUpdate()).rejects.toThrow("未初始化");
  const service = makeService();
  // Not awaited: the running flag is set before the first await, so the second call is refused at
  // once. That refusal happens ahead of the try block and leaves the flag of the first run alone.
  const first = service.checkAndUpdate();
  await expect(service.checkAndUpdate()).rejects.toThrow("热更新流程已在执行");
  expect(await first).toEqual({ needRestart: false });

  setNativeFiles(null);
  events.length = 0;
  const elsewhere = makeService();
  // init() still marks the service as ready, and the check returns before it dispatches an event.
  expect([await elsewhere.checkAndUpdate(), events, elsewhere.inited]).toEqual([{ needRestart: false }, [], true]);
});
