/*
 * Runs bundle loading, prefab creation and sound sources in a headless game whose asset host
 * answers from the table `files`. Before each test a new game and host are set up, and `asked` and
 * `broken` are reset. A test loads a bundle, then assets by path, and compares what comes out with
 * the requests that were made and the errors that the game collected.
 */
import { beforeEach, expect, test } from "vitest";
import { AudioSource, assets, Box, Component, type GameNode, Label, registerComponent, Sprite, scenes } from "..";
import { type HeadlessGame, startHeadless } from "../headless";
import { setAssetHost } from "./AssetHost";
import { Texture } from "./pictures";

let game: HeadlessGame;
/**
 * Files requested from the host, failed ones included.
 */
let asked: string[];
/**
 * The one file whose request fails, or null when all succeed.
 */
let broken: string | null;

class Cell extends Component {
  title: Label | null = null;
  places: GameNode[] = [];
  colors = { low: 1 };
  sprite: Sprite | null = null;
}
// Prefabs find a class by this name. "Unheard" in `list` is registered nowhere, so that its lookup
// fails.
registerComponent("Cell", Cell, ["title", "places", "colors", "sprite"]);

/**
 * `title` refers to a node that comes later in the tree, and `places` holds the node's own id, so
 * references must resolve in both directions.
 */
const cell = {
  name: "cell",
  id: 1,
  components: [
    { class: "Cell", title: { component: 2, class: "Label" }, places: [{ node: 1 }, { node: 2 }], colors: { low: 3 } },
    { class: "Box", width: 60, height: 40 },
  ],
  children: [
    { name: "title", id: 2, active: false, x: 5, components: [{ class: "Label", text: "none" }] },
    { name: "icon", components: [{ class: "Sprite", frame: { asset: "common:icon/gem", kind: "spriteFrame" } }] },
  ],
};
/**
 * The first child overrides one field of the nested `Cell` and points it at id 7, which belongs to
 * this file and not to the nested one. The frame "icon/lost" is in no index.
 */
const list = {
  name: "list",
  components: [{ class: "Sprite", frame: { asset: "common:icon/lost", kind: "spriteFrame" } }, { class: "Unheard" }],
  children: [
    {
      prefab: "common:cell",
      name: "first",
      layer: 2,
      components: [{ class: "Cell", sprite: { component: 7, class: "Sprite" } }],
    },
    { prefab: "common:cell", name: "second", id: 7, components: [{ class: "Sprite" }] },
  ],
};

/**
 * The gem takes 80 by 60 pixels of its page but measures 40 by 30 design units, so a mix-up of the
 * two sizes would show.
 */
const files: Record<string, unknown> = {
  "common/index.json": {
    "icon/gem": { kind: "spriteFrame", file: "0.webp", atlas: "0.json", width: 40, height: 30, slices: [1, 2, 3, 4] },
    "icon/coin": { kind: "spriteFrame", file: "0.webp", atlas: "0.json", width: 20, height: 20 },
    cell: { kind: "prefab", file: "cell.json" },
    click: { kind: "audio", file: "click.mp3" },
  },
  "common/0.json": { image: "0.webp", regions: { "icon/gem": [2, 4, 80, 60], "icon/coin": [90, 4, 40, 40] } },
  "common/cell.json": cell,
  "ui/index.json": { list: { kind: "prefab", file: "list.json" } },
  "ui/list.json": list,
};

beforeEach(async () => {
  game = await startHeadless({ tolerant: true });
  asked = [];
  broken = null;
  const read = async (file: string): Promise<unknown> => {
    // Noted before the failure is thrown, so that a failed request counts as well.
    asked.push(file);
    if (file === broken) throw new Error("no network");
    return files[file];
  };
  setAssetHost({
    json: read,
    sound: read,
    // The table has no entry for "common/0.webp", so a blank texture stands for the page. The call
    // to `read` still notes the request and lets it fail.
    picture: async (file) => ((await read(file)) as null) ?? new Texture(256, 256, null),
  });
});

test("a picture answers at two paths and is loaded once; misses cost no request", async () => {
  const common = await assets.loadBundle("common");
  // Both calls start before either has finished, so the second has to join a load that is under
  // way.
  const [gem, again] = await Promise.all([
    common.load("/icon/gem", "spriteFrame"),
    common.load("icon/gem/spriteFrame", "spriteFrame"),
  ]);
  expect(again).toBe(gem);
  expect(gem).toMatchObject({ name: "gem", width: 40, height: 30, region: { x: 2, width: 80 }, slices: [1, 2, 3, 4] });
  expect(await common.loadFolder("icon", "spriteFrame")).toHaveLength(2);
  // Sorted, since the order of requests does not matter here. Both icons lie on one page, which
  // leaves three files in all.
  expect(asked.sort()).toEqual(["common/0.json", "common/0.webp", "common/index.json"]);

  // A wrong case, a folder, and a name that every plain object inherits and that a bare property
  // lookup would find.
  for (const path of ["icon/Gem", "icon", "toString"]) {
    await expect(common.load(path, "spriteFrame")).rejects.toThrow(`common:${path} (spriteFrame)`);
  }
  await expect(common.load("icon/gem", "json")).rejects.toThrow();
  expect([asked.length, game.errors]).toEqual([3, []]);
});

test("after a failure the next call tries again", async () => {
  broken = "common/index.json";
  await expect(assets.loadBundle("common")).rejects.toThrow("no network");
  // The index can be read now, but the page of the gem cannot. The prefab names that picture, so
  // its own load fails, with its own address in the message.
  broken = "common/0.webp";
  const common = await assets.loadBundle("common");
  await expect(common.load("cell", "prefab")).rejects.toThrow("common:cell (prefab)");
  broken = null;
  expect((await common.load("cell", "prefab")).name).toBe("cell");
});

test("each tree of a prefab has its own references, lists and records, and shares pictures", async () => {
  const common = await assets.loadBundle("common");
  const prefab = await common.load("cell", "prefab");
  const [one, two] = [prefab.create(), prefab.create()];
  const fields = one.getComponent(Cell)!;
  expect([prefab.width, one.getComponent(Box)!.height]).toEqual([60, 40]);
  expect(fields.title).toBe(one.findByPath("title")!.getComponent(Label));
  expect(fields.places).toEqual([one, one.findByPath("title")]);
  expect(one.findByPath("title")).toMatchObject({ active: false, x: 5 });
  // The stored 3 replaces the 1 that the class sets.
  expect(two.getComponent(Cell)!.colors).toEqual({ low: 3 });
  expect(two.getComponent(Cell)!.colors).not.toBe(fields.colors);
  expect(one.findByPath("icon")!.getComponent(Sprite)!.frame).toBe(await common.load("icon/gem", "spriteFrame"));
});

test("prefabs stand in each other; what is missing is reported and left out", async () => {
  const progress: number[] = [];
  const ui = await assets.loadBundle("ui");
  const prefab = await ui.load("list", "prefab", (done, total) => progress.push(done / total));
  const tree = prefab.create();
  const [first, second] = tree.children;
  // Layer 2 on the first child reaches down to its icon. The second child gives no layer, so its
  // icon stays on 1.
  expect([first!.name, first!.findByPath("icon")!.layer, second!.findByPath("icon")!.layer]).toEqual(["first", 2, 1]);
  expect(first!.getComponent(Cell)!.title).toBe(first!.findByPath("title")!.getComponent(Label));
  // The reference leads out of one nested prefab to a component that this file adds to the other.
  expect(first!.getComponent(Cell)!.sprite).toBe(second!.getComponent(Sprite));
  expect(tree.getComponent(Sprite)!.frame).toBeNull();
  // The unknown class comes last because it is reported only when `create` plans the tree.
  expect(game.errors.map(String)).toEqual([expect.stringContaining("icon/lost"), expect.stringContaining("Unheard")]);
  expect(progress.at(-1)).toBe(1);
});

test("a sound source plays while it is on, and stops its clip when it goes", async () => {
  const clip = await (await assets.loadBundle("common")).load("click", "audio");
  const source = scenes.root!.addComponent(AudioSource);
  source.clip = clip;
  source.loop = true;
  source.volume = 0.5;
  source.play();
  source.playOnce(clip, 0.2);
  expect(source.playing).toBe(true);
  source.enabled = false;
  source.playOnce(clip, 1);
  source.play();
  expect(source.playing).toBe(false);
  // The two calls made while the source was off have added nothing.
  expect(game.sounds).toEqual([
    { name: "click", scale: 0.5, loop: true },
    { name: "click", scale: 0.2, loop: false },
  ]);

  // A sibling component may ask for music while both load.
  class Page extends Component {
    override onLoad = () => this.node.getComponent(AudioSource)!.play();
  }
  // The copy takes over the clip and also `enabled`, which is false by now, so the source is
  // switched on before the page enters the scene.
  const page = source.node.clone();
  page.destroyChildren();
  page.addComponent(Page);
  page.getComponent(AudioSource)!.enabled = true;
  scenes.root!.add(page);
  // One more than before: the request made in `onLoad` starts the clip exactly once.
  expect(game.sounds).toHaveLength(3);
});
