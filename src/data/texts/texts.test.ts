/*
 * Runs the text service and its label against the language files on disk, with
 * `ResUtil.loadBundleRes` replaced by a file read. A test can hold a language back through `held`
 * and so choose which of two loads ends first. `changes` collects the announced languages, and
 * `warn` both silences and records the warnings. Each test starts with a service that has loaded
 * nothing.
 */
import { readFile } from "node:fs/promises";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { GameNode, Label, scenes } from "#engine";
import { startHeadless } from "#engine/headless";
import { Context, EventTrigger, GameEvent, ResUtil } from "#framework";
import { LocalizationKeys } from "./LocalizationKeys";
import { LocalizationService } from "./LocalizationService";
import { LocalizedLabel } from "./LocalizedLabel";

let texts: LocalizationService;
let warn: ReturnType<typeof vi.spyOn>;
const changes: string[] = [];
/** Languages whose tables are held back until they are let go. */
let held: Map<string, Promise<void>>;

beforeEach(() => {
  texts = new LocalizationService();
  changes.length = 0;
  held = new Map();
  warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  vi.spyOn(ResUtil, "loadBundleRes").mockImplementation(async (bundle, path) => {
    // The last two characters of the path are the language, "en" in "localization/en", so only
    // two-letter codes can be held. A language that is not held goes straight on to the read.
    await held.get(path.slice(-2));
    return JSON.parse(await readFile(new URL(`../../../assets/${bundle}/${path}.json`, import.meta.url), "utf8"));
  });
  EventTrigger.on(GameEvent.LanguageChanged, (language) => changes.push(language), { onDestroy() {} });
});
afterEach(() => {
  vi.restoreAllMocks();
  EventTrigger.offAll();
  Context.getContainer().dispose();
});

const hold = (language: string): (() => void) => {
  // The promise runs its callback at once, so `release` is already the real resolver when it is
  // returned.
  let release = () => {};
  held.set(language, new Promise((done) => (release = done)));
  return release;
};

test("a look-up answers the key until the first table is here", async () => {
  // This look-up starts the first load itself, and `init` below joins it. Only `setLanguage`
  // announces a language, so `changes` stays empty.
  expect(texts.t(LocalizationKeys.CommonConfirm)).toBe("common_confirm");
  await texts.init();
  expect([texts.t("common_confirm"), changes, warn.mock.calls]).toEqual(["确认", [], []]);
  expect(texts.t("toString")).toBe("toString");
  expect(warn).toHaveBeenCalledOnce();
  expect(Object.values(LocalizationKeys).sort()).toEqual(Object.keys(texts.getTable()).sort());
});

test("parameters are filled in word for word", async () => {
  await texts.init();
  expect(texts.t("ad_daily_remain_times")).toBe("今日剩余次数：{n}");
  // {n} is filled first and brings in {m}, which the next parameter then fills. "$&" would insert
  // the matched text if the value were passed as a plain replacement string.
  expect(texts.t("ad_daily_remain_times", { n: "$&{m}", m: 5 })).toBe("今日剩余次数：$&5");
});

test("a change of language is announced once; a language without a table changes nothing", async () => {
  expect([await texts.setLanguage("en"), await texts.setLanguage("en"), await texts.setLanguage("xx")]).toEqual([
    true,
    true,
    false,
  ]);
  expect([texts.t("battle_victory"), texts.currentLang, changes]).toEqual(["Victory", "en", ["en"]]);
});

test("of overlapping changes the newest decides, whichever table comes last", async () => {
  const release = hold("en");
  const older = texts.setLanguage("en");
  await texts.setLanguage("zh");
  release();
  expect([await older, texts.currentLang, texts.t("battle_victory"), changes]).toEqual([false, "zh", "胜利", ["zh"]]);

  // "zh" is already in force and is not loaded again, yet the call must still count as the newest
  // request. Otherwise the held "en" would win once released.
  const releaseAgain = hold("en");
  const overtaken = texts.setLanguage("en");
  expect(await texts.setLanguage("zh")).toBe(true);
  releaseAgain();
  expect([await overtaken, texts.currentLang]).toEqual([false, "zh"]);
});

test("a failed first load stays until another language is asked for", async () => {
  const lost = new LocalizationService({ defaultLanguage: "xx" });
  const first = lost.init();
  await expect(first).rejects.toThrow("加载语言文件失败: localization/xx — ");
  // The rejected promise is kept, so a second `init` returns the same one instead of reading
  // again.
  expect(lost.init()).toBe(first);
  expect(await lost.setLanguage("zh")).toBe(true);
  await lost.init();
});

test("a label follows the language and keeps its own text without a key", async () => {
  await startHeadless();
  await texts.init();
  Context.getContainer().register(texts);
  const label = (key: string, params = "") => {
    const node = new GameNode();
    node.addComponent(Label).text = "authored";
    // Key and parameters are set before the node joins the scene, because a refresh with an empty
    // key leaves the authored text.
    Object.assign(node.addComponent(LocalizedLabel), { key, params });
    scenes.at("UI")!.add(node);
    return node.getComponent(Label)!;
  };
  // "=5" has no name and "x" no sign, so both are skipped; "n = 03" is trimmed and becomes the
  // number 3.
  const tip = label("ad_daily_remain_times", "=5,x,n = 03");
  const plain = label("");
  expect([tip.text, plain.text]).toEqual(["今日剩余次数：3", "authored"]);
  await texts.setLanguage("en");
  expect([tip.text, plain.text]).toEqual(["Daily remaining: 3", "authored"]);
});
