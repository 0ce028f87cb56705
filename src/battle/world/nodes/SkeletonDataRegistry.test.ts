/*
 * Tests how the registry shares, caches and retries figure loads. The bundle loader is replaced by
 * a fake that records each request in `loads`, and warnings are caught in `warnings`, so both can
 * be compared exactly.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { SkeletonData } from "#engine";
import { Context, LoggerService, ResUtil } from "#framework";
import { SkeletonDataRegistry } from "./SkeletonDataRegistry";

const loads: string[] = [];
const warnings: string[] = [];
let figures: SkeletonDataRegistry;

beforeEach(() => {
  loads.length = 0;
  warnings.length = 0;
  // A registry of its own for each test, so no cached figure carries over.
  figures = new SkeletonDataRegistry();
  Context.getContainer().register(new LoggerService());
  vi.spyOn(console, "warn").mockImplementation((line: string) => void warnings.push(line));
  vi.spyOn(ResUtil, "loadBundleRes").mockImplementation(async (_bundle, path) => {
    loads.push(path.replace(/^spine\/|\/skeleton$/g, ""));
    // The request is already recorded here, so failed loads count too.
    if (path.includes("lost")) throw new Error("missing");
    return { id: path, build: () => {} } as unknown as SkeletonData as never;
  });
});
afterEach(() => {
  vi.restoreAllMocks();
  Context.getContainer().dispose();
});

test("a figure is loaded once, whoever asks and however its name is written", async () => {
  const [one, two] = await Promise.all([figures.loadRole(" juese001 "), figures.loadRole(undefined)]);
  expect(two).toBe(one);
  expect(await figures.loadRole("")).toBe(one);
  await figures.preloadEnemies(["boss001", " boss001", "", "juese001"]);
  // The key includes the domain: "juese001" is loaded again as an enemy although the role of that
  // name is cached.
  expect(loads).toEqual(["role/juese001", "enemy/boss001", "enemy/juese001"]);
});

test("a missing monster is stood in for, and looked for again the next time", async () => {
  const standIn = await figures.loadEnemy("lost", "monsterId=7");
  expect(standIn).toBe(await figures.loadEnemy("", "monsterId=8"));
  await figures.loadEnemy("lost", "monsterId=9");
  expect(loads).toEqual(["enemy/lost", "enemy/xiaoguai001", "enemy/lost"]);
  expect(warnings.filter((line) => line.includes("lost -> xiaoguai001 (monsterId=7)"))).toHaveLength(1);
  expect(await figures.loadRole("lost")).toBeNull();
});
