/*
 * Starts the engine on the page's canvas, loads the bundles, registers the services a dialog and a
 * list need, and offers a test a few calls on them. Start-up begins as the module loads, and the
 * methods that depend on it wait for the one shared promise, so a test may call them at once.
 */
import { JsonReader, TableReaderService, UICommonService } from "#data";
import { assets, Box, engine, scenes } from "#engine";
import { plainScene } from "#engine/headless/plainScene";
import { openPage, startFrames } from "#engine/render";
import {
  Context,
  CustomViewLoadingUI,
  type QoScrollView,
  RichToast,
  ToastService,
  ViewKeys,
  ViewService,
} from "#framework";
import { makeTestList } from "#test/list";

/** The framework on a page, without a game around it. */
async function start() {
  await openPage(document.querySelector("canvas")!);
  const { root, canvas } = plainScene();
  scenes.show(root);
  startFrames();
  for (const bundle of ["resources", "config", "common"]) await assets.loadBundle(bundle);

  const services = Context.getContainer();
  const screens = new ViewService({ ViewLoadingUIClass: CustomViewLoadingUI });
  const toasts = new ToastService(RichToast);
  services.register(screens);
  services.register(toasts);
  services.register(new TableReaderService({ TableReaderClass: JsonReader, bundleName: "config", pathPrefix: "" }));
  services.register(new UICommonService());
  return { canvas, screens, toasts };
}

const started = start();

export const framework = {
  answers: [] as string[],

  async ask(): Promise<void> {
    const { screens } = await started;
    await screens.openUI(ViewKeys.CommonTipView, { onResult: (answer: string) => framework.answers.push(answer) });
  },

  /** Where on the page the middle of a node of the dialog lies; null when the dialog is closed. */
  async placeOf(name: string): Promise<{ x: number; y: number } | null> {
    const { canvas, screens } = await started;
    const node = screens.getUI(ViewKeys.CommonTipView)?.node.child(name);
    const picture = document.querySelector("canvas")!.getBoundingClientRect();
    // Turns scene units into page pixels. World y counts upwards and page y downwards, hence the
    // subtraction from the bottom edge: with a picture 640 high for a canvas of 1280 the scale is
    // 0.5, and a node at height 200 lies 100 pixels above the bottom.
    const scale = picture.height / canvas.ensureComponent(Box).height;
    return node ? { x: picture.left + node.worldX * scale, y: picture.bottom - node.worldY * scale } : null;
  },

  async showPieces(count: number): Promise<void> {
    await started;
    const cell = await assets.bundle("common")!.load("prefab/rewardItem", "prefab");
    const list = makeTestList(cell, 684, 1000);
    // Qualities run from 1 to 7 and start over, so the eighth piece has quality 1 and level 8.
    list.init(Array.from({ length: count }, (_, at) => ({ base_id: 210001, quality: 1 + (at % 7), lv: at + 1 })));
    framework.list = list;
  },
  list: null as QoScrollView | null,

  /** Milliseconds that each frame took from now on. */
  watchFrames(): void {
    // Bound, because the wrapper calls it as a plain function. The wrapper times the run alone and
    // not the wait between frames; a second call of watchFrames would wrap the wrapper and note
    // each frame twice.
    const run = engine.run.bind(engine);
    engine.run = () => {
      const begun = performance.now();
      run();
      framework.frames.push(performance.now() - begun);
    };
  },
  frames: [] as number[],
};

// Functions given to page.evaluate see globals, not the exports of a module.
Object.assign(globalThis, { framework });
