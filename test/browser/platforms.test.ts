import { appendFileSync, cpSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import sharp from "sharp";
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from "vitest";
import { ResourceId } from "#server/ids";
import type { Player } from "#server/state";
import { differenceOf, PATIENCE, type Phone, ratioOf } from "#test/platforms/Phone";
import { StandInRuntime } from "#test/platforms/StandInRuntime";
import { StandInShell } from "#test/platforms/StandInShell";
import { TestRelease } from "#test/platforms/TestRelease";
import { filesIn } from "#tools/assets/paths";
import { publishUpdate } from "#tools/release/updates";

// Five minutes, for hooks as well, since the release is built in one.
vi.setConfig({ testTimeout: 300_000, hookTimeout: 300_000 });

const LOBBY = "MainUI/FightUIView";
const REWARDS = "GemShopDrawResult";

let release: TestRelease;
beforeAll(async () => {
  release = await TestRelease.build();
});
afterAll(() => release?.close());

const playerOf = (account: string) => release.server.control.player({ account }) as Player;
/**
 * `read` may return a value or a promise; it is called again until the matcher holds or the
 * patience ends.
 */
const eventually = <T>(read: () => T) => expect.poll(read, PATIENCE);

function use<P extends Phone>(phone: P): P {
  // Runs after a failed test too, so no phone stays open. It needs a running test, so use() cannot
  // be called from beforeAll.
  onTestFinished(() => phone.close());
  return phone;
}

/** The names of all requests of an account so far. */
function requestsOf(account: string): () => string[] {
  const names: string[] = [];
  return () => {
    // Adds to the names of earlier calls, so a request that was seen once stays in the list
    // however often it is polled.
    names.push(...release.server.control.requests({ account }).map(({ name }) => name));
    return names;
  };
}

/**
 * Red and blue must both clearly outweigh green. Full magenta (255, 0, 255) passes and so does a
 * dimmed (100, 0, 100), while white fails, as 255 is not above 550, and so does every grey.
 */
const isMagenta = (r: number, g: number, b: number) => r > 2 * g + 40 && b > 2 * g + 40;
/**
 * The released script sets no such global and counts as version 1; publish() adds the assignment.
 */
const scriptVersionIn = ({ page }: Phone) => page.evaluate(() => Reflect.get(globalThis, "scriptVersion") ?? 1);

/** Publishes the released page with a script that tells its version, and with the lobby's hall in magenta. */
async function publish(version: number): Promise<string> {
  // A copy is changed, because the other tests go on using the released page.
  const page = join(release.folder, `page-${version}`);
  cpSync(join(release.folder, "page"), page, { recursive: true });
  // The line break comes first so that a comment at the end of the script cannot swallow the
  // assignment.
  appendFileSync(join(page, "game.js"), `\nglobalThis.scriptVersion = ${version};`);
  const index = JSON.parse(readFileSync(join(page, "bundles/ui/index.json"), "utf8"));
  // The index tells under which file name the picture is stored. The new picture takes the same
  // name and size, so neither the index nor the layout has to change.
  const hall = join(page, "bundles/ui", index["MainView/bg/bg_zhujiemianchangjing"].file);
  const { width, height } = await sharp(readFileSync(hall)).metadata();
  await sharp({ create: { width, height, channels: 3, background: "#f0f" } }).toFile(hall);
  const updates = join(release.folder, `update-${version}`);
  publishUpdate(page, version, release.privateKey, updates);
  return updates;
}

test("in the native shell a player logs in through the bridge, and shares the screen without the popup", async () => {
  const shell = use(await StandInShell.install(release, "sharer"));
  await shell.launch();
  await shell.shows(LOBBY);
  const actions = shell.bridgeCalls.map(({ action }) => action);
  expect(actions.slice(0, 4)).toEqual(["init", "login", "verifyCompliance", "setUserId"]);

  await shell.tap("MainUI/btnHero");
  // Taken before the popup opens, as the measure for the shared picture.
  const bag = await shell.picture("BagView/btnTapTapShare");
  await shell.tap("BagView/btnTapTapShare");
  await eventually(() => shell.texts("ShareTipView/rewardNode")).toContain("100");
  const withPopup = await shell.picture("ShareTipView/shareBtn");
  await shell.tap("ShareTipView/shareBtn");
  await shell.shows(REWARDS);

  const { imagePath } = shell.bridgeCalls.find(({ action }) => action === "share")!.params;
  const shared = readFileSync(shell.fileAt(imagePath!));
  const fromBag = await differenceOf(shared, bag);
  // The shared picture has to be at least twice as near to the bag as to the popup: at a
  // difference of 3 from the bag, the one from the popup must be above 6.
  expect(2 * fromBag).toBeLessThan(await differenceOf(shared, withPopup));
  // The same test against the picture turned upside down, which catches rows that were written
  // from bottom to top.
  expect(2 * fromBag).toBeLessThan(await differenceOf(await sharp(shared).flip().toBuffer(), bag));
  expect(shell.errors).toEqual([]);
});

test("tampered files are refused and the old version plays on; the published ones come with a restart", async () => {
  const shell = use(await StandInShell.install(release, "updater"));
  const published = await publish(2);
  const downloads: string[] = [];

  // 1. Each file has one byte changed on its way.
  shell.updates = join(release.folder, "tampered");
  cpSync(published, shell.updates, { recursive: true });
  shell.beforeDownload = (path) => {
    // Manifests pass unchanged, so only the contents of the files disagree with them.
    if (!path.includes("/files/")) return;
    downloads.push(path);
    // Read from the published folder and not from the tampered one: if a file is fetched twice,
    // flipping the same bit again would restore it.
    const bytes = readFileSync(join(published, path));
    // Flips the lowest bit of the last byte but one, so 0x41 becomes 0x40 and the size stays the
    // same.
    bytes[bytes.length - 2]! ^= 1;
    writeFileSync(join(shell.updates, path), bytes);
  };
  await shell.launch();
  await shell.shows(LOBBY);
  // Nothing but manifests may be left in the writable folder after the refusal.
  expect(filesIn(shell.fileAt("writable")).filter((path) => !path.includes("/manifests/"))).toEqual([]);
  // Two different files were asked for, the script and the hall that publish() changed; the script
  // is still version 1 and nothing restarted. The set counts a repeated download once.
  expect([new Set(downloads).size, await scriptVersionIn(shell), shell.restarts]).toEqual([2, 1, 0]);

  // 2. The picture is held back until the screen has shown the download.
  let send = () => {};
  const held = new Promise<void>((done) => (send = done));
  shell.updates = published;
  // Gives the promise for files of the ui bundle and false for all others, so the count stays at 0
  // of 1 until send() is called.
  shell.beforeDownload = (path) => path.startsWith("/ui/files/") && held;
  await shell.launch();
  const progress = /正在下载 ui\.\.\. \(0\/1\)/;
  await eventually(async () => (await shell.texts("LoadingView")).join("\n")).toMatch(progress);
  expect((await shell.texts("LoadingView")).join("\n")).toMatch(/[\d.]+ [KM]B \/ [\d.]+ [KM]B/);
  send();

  await eventually(() => scriptVersionIn(shell)).toBe(2);
  // More than a fifth of the picture must be magenta, which shows that the new hall is drawn and
  // not merely stored.
  await eventually(async () => ratioOf(await shell.picture(LOBBY), isMagenta)).toBeGreaterThan(0.2);
  expect([shell.restarts, shell.errors]).toEqual([1, []]);
});

test("the mini-games' script holds nothing that looks like code made from text, which the platforms refuse", () => {
  const script = readFileSync(join(release.folder, "wechat/game.js"), "utf8");
  // Without a match the result is null. The up to 40 characters in front are there for the failure
  // message, to show where in the script the call stands.
  expect(script.match(/.{0,40}\b(eval|new Function)\(/g)).toBeNull();
});

test("the script calls no built-in that is newer than iOS 15.4, the oldest system that docs/platforms.md names", () => {
  const script = readFileSync(join(release.folder, "page/game.js"), "utf8");
  // The dot limits the search to method calls such as `list.toSorted(`; a plain function of the
  // same name does not count.
  expect(script.match(/.{0,40}\.(toSorted|toReversed|toSpliced|groupBy|withResolvers|fromAsync)\(/g)).toBeNull();
});

test.each(["wechat", "douyin"] as const)(
  "without a DOM the %s package draws the log-in, takes a touch, logs in, is paid for an advert and fights",
  async (platform) => {
    const runtime = use(await StandInRuntime.launch(release, platform, { account: platform }));
    const requests = requestsOf(platform);
    const diamonds = () => playerOf(platform).resources[ResourceId.Diamond] ?? 0;

    // 1. The player refuses the log-in that starts by itself, and then asks for it.
    await eventually(runtime.calls).toContain("login");
    // More than a tenth of the pixels with strong red shows that the screen was really painted.
    await eventually(async () => ratioOf(await runtime.picture("LoginView"), (red) => red > 128)).toBeGreaterThan(0.1);
    const web = ["window", "document", "fetch", "WebSocket", "Image", "OffscreenCanvas"];
    // Lists those web globals that exist in the worker after all; there must be none.
    expect(await runtime.worker.evaluate((names) => names.filter((name) => name in globalThis), web)).toEqual([]);
    await runtime.grantLogin();
    await runtime.tap("LoginView/btnLogin");

    // 2. The advert pays when it has been watched.
    await runtime.tap("MainUI/btnAddRes2");
    await runtime.tap("AdGetReward/adBtn");
    await eventually(runtime.calls).toContain(`advert ${platform}-unit`);
    // Read while the advert is still running, so the rise below can only follow its end.
    const before = diamonds();
    await runtime.emit("advertClosed", { isEnded: true });
    await eventually(diamonds).toBeGreaterThan(before);
    await runtime.tap(`${REWARDS}/MediumBtn`);

    if (platform === "douyin") await claimSidebarGift(runtime);

    // 3. The fight.
    await runtime.tap(`${LOBBY}/btnStart`);
    await eventually(requests).toContain("kill_monster");
    // Other calls may stand between these, and their order does not matter.
    expect(await runtime.calls()).toEqual(expect.arrayContaining(["loadFont", "sound", "loadSubpackage battle"]));

    // 4. A kick restarts the game, and its reason is stored for the next start.
    release.server.control.kick({ account: platform });
    await runtime.tap("CommonTip/sureBtn");
    await eventually(runtime.calls).toContain("restart");
    expect(await runtime.worker.evaluate(() => runtimeControl.storage)).toHaveProperty("blocked_auto_login_reason");
    expect(runtime.errors).toEqual([]);
  },
);

/**
 * Begins in the lobby and must end there, as the fight is started from it next. The gift is asked
 * for only after the platform was told to open the sidebar.
 */
async function claimSidebarGift(runtime: StandInRuntime): Promise<void> {
  await runtime.tap(`${LOBBY}/btnTTSlider`);
  await runtime.tap("TTSlideBarDes/btnGo");
  await eventually(runtime.calls).toContain("navigateToScene sidebar");
  await runtime.tap("TTSlideBarDes/btnGet");
  await runtime.tap(`${REWARDS}/MediumBtn`);
}
