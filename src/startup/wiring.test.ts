/*
 * Checks that names which are only looked up at run time lead to registered code: component
 * classes in prefabs, screens behind view keys, and services. The bare imports run modules for
 * their side effects, and the first two tests read the built bundles, so a build must come first.
 * Scenes, events and services are shared by the whole process and are cleared after each test.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { afterEach, expect, test, vi } from "vitest";
import { scenes } from "#engine";
import type { IndexEntry } from "#engine/assets/kinds";
import type { NodeFile } from "#engine/assets/Prefab";
import { startHeadless } from "#engine/headless";
import { componentNamed } from "#engine/registry";
import { Context, EventTrigger, type ServiceClass, ViewBase, ViewKeys } from "#framework";
import "#screens/index";
import { ROOT } from "#tools/assets/paths";
import ".";
import { registerServices } from "./registerServices";

const BUNDLES = join(ROOT, "build/bundles");
/** Each battle scene has its own players; whoever needs timed refreshes makes and ticks a service for them. */
const NOT_REGISTERED = ["PlayerEntityService", "LocTimeRfService"];

const readJson = <T>(...path: string[]): T => JSON.parse(readFileSync(join(BUNDLES, ...path), "utf8"));
const classesIn = ({ components = [], children = [] }: NodeFile): string[] => [
  ...components.map((component) => component.class),
  ...children.flatMap(classesIn),
];

afterEach(() => {
  scenes.clear();
  EventTrigger.offAll();
  Context.getContainer().dispose();
  vi.restoreAllMocks();
});

test("what the page imports registers every component that a prefab names", () => {
  const named = readdirSync(BUNDLES).flatMap((bundle) =>
    Object.entries(readJson<Record<string, IndexEntry>>(bundle, "index.json"))
      .filter(([, { kind }]) => kind === "prefab")
      .flatMap(([path, { file }]) => classesIn(readJson(bundle, file)).map((name) => ({ name, prefab: path }))),
  );
  // Without any prefab the next check would pass on an empty list.
  expect(named.length).toBeGreaterThan(0);
  expect(named.filter(({ name }) => !componentNamed(name))).toEqual([]);
});

test("every key that something opens has its screen", () => {
  const sources = readdirSync(join(ROOT, "src"), { recursive: true, encoding: "utf8" })
    .filter((file) => file.endsWith(".ts") && !file.endsWith(".test.ts"))
    .map((file) => readFileSync(join(ROOT, "src", file), "utf8"));
  // Takes the word after the dot: "ViewKeys.Shop.path" gives "Shop". Without a match the set is
  // empty and the count below fails.
  const used = new Set(sources.join().match(/(?<=ViewKeys\.)\w+/g));
  const keys = Object.entries(ViewKeys).filter(([name]) => used.has(name));
  // A key is missing when its path is not in the index, is no prefab, or has no registered
  // subclass of ViewBase on the root node itself; children do not count.
  const missing = keys.filter(([, { bundle, path }]) => {
    const entry = readJson<Record<string, IndexEntry>>(bundle, "index.json")[path];
    const root = entry?.kind === "prefab" ? readJson<NodeFile>(bundle, entry.file) : undefined;
    return !root?.components?.some((component) => componentNamed(component.class)?.prototype instanceof ViewBase);
  });
  expect(keys.length).toBeGreaterThan(0);
  expect(missing.map(([name]) => name)).toEqual([]);
});

test("start-up registers every service", async () => {
  for (const level of ["log", "info", "warn"] as const) vi.spyOn(console, level).mockImplementation(() => {});
  await startHeadless();
  registerServices();

  const files = Object.values(import.meta.glob<Record<string, ServiceClass<object>>>("../**/*Service.ts"));
  const exported = (await Promise.all(files.map((load) => load()))).flatMap((file) => Object.entries(file));
  // Other exports of a service file, such as helpers, are passed over by their names.
  const missing = exported.filter(([name, type]) => name.endsWith("Service") && !Context.getService(type));
  // Compares the whole list in order, so registering one of the exceptions fails too until it is
  // taken off the list.
  expect(missing.map(([name]) => name)).toEqual(NOT_REGISTERED);
});
