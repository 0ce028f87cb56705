// A stand-in for a mini-game runtime. It takes every global of the web from this worker, leaves the runtime's own object
// in their place, and runs the package.
import type { Runtime, RuntimeImage, RuntimeTouchEvent } from "#engine/miniGame/Runtime";
import type { RuntimeNetwork } from "#net/miniGameNetwork";
import type { AdClosed, DouyinRuntime } from "#platform/adapters/miniGameRuntimes";

/**
 * The first message from the page, which starts the game. The size of `canvas` becomes the window
 * size that the game is told.
 */
export interface Launch {
  name: "wx" | "tt";
  canvas: OffscreenCanvas;
  account: string;
  /** What a notch and the home bar cover, in window pixels. */
  insets: { top: number; bottom: number };
}

/** What a test sees of the runtime, and does to it. */
export interface RuntimeControl {
  /** Calls of the game, with what they were about. */
  readonly calls: string[];
  /**
   * Lives in this worker's memory, so each launch starts with nothing stored.
   */
  readonly storage: Record<string, string>;
  /** False until the player has agreed. */
  grantsLogin: boolean;
  /**
   * Calls the listeners that the game has registered for an event, and does nothing if there are
   * none.
   */
  emit(event: string, data?: unknown): void;
}

declare global {
  var runtimeControl: RuntimeControl;
}

/** The language itself, and what both runtimes add to it. */
const KEPT =
  /^(globalThis|undefined|NaN|Infinity|eval|is(NaN|Finite)|parse(Int|Float)|(en|de)codeURI(Component)?|Object|Function|Array|Number|Boolean|String|Symbol|BigInt|Date|Promise|RegExp|(Aggregate|Eval|Range|Reference|Syntax|Type|URI)?Error|JSON|Math|Reflect|Proxy|(Weak)?(Map|Set)|ArrayBuffer|DataView|(Big)?(Int|Uint|Float)\d+(Clamped)?Array|console|(set|clear)(Timeout|Interval)|(request|cancel)AnimationFrame)$/;

const scope = globalThis as typeof globalThis & { fonts: FontFaceSet; importScripts(url: string): void };
/**
 * What the functions below still need of the web is taken here, while it exists:
 * `removeWebGlobals` deletes the global names, but these constants keep working.
 */
const { OffscreenCanvas: Canvas, FontFace: Font, WebSocket: Socket, XMLHttpRequest: Xhr, Blob: Bytes, fonts } = scope;
const fetchUrl = scope.fetch.bind(scope);
const decodeImage = scope.createImageBitmap.bind(scope);
const runScript = scope.importScripts.bind(scope);

/**
 * Filled by `on` and read by `emit`. Being a set, it calls a listener that was registered twice
 * only once.
 */
const listeners = new Map<string, Set<(data: never) => void>>();
const control: RuntimeControl = {
  calls: [],
  storage: {},
  grantsLogin: false,
  emit(event, data) {
    // Goes over a copy, so a listener that adds or removes listeners does not change the current
    // round.
    for (const listener of [...(listeners.get(event) ?? [])]) listener(data as never);
  },
};
/**
 * Makes the registering function for one event. The name must match what the page posts or a test
 * emits, such as "touchStart".
 */
const on =
  <Data>(event: string) =>
  (listener: (data: Data) => void) =>
    void listeners.set(event, (listeners.get(event) ?? new Set()).add(listener));
const note = (call: string): void => void control.calls.push(call);

// Takes one launch message and then any number of events. The order of the launch matters: the
// globals are removed before the runtime and `runtimeControl` are put in place, because neither
// name is in `KEPT` and both would be deleted too. The package runs last, when it can find them.
scope.addEventListener("message", ({ data }: MessageEvent<Launch | { event: string; data: RuntimeTouchEvent }>) => {
  if ("event" in data) return control.emit(data.event, data.data);
  const runtime = { ...screenCalls(data), ...fileCalls(), ...networkCalls(), ...platformCalls(data) };
  removeWebGlobals();
  Object.assign(globalThis, { [data.name]: runtime, runtimeControl: control });
  runScript("/game.js");
});

function removeWebGlobals(): void {
  // Web globals sit partly on the worker's scope and partly on its prototypes, so the whole chain
  // is walked, up to but not including `Object.prototype`.
  for (let owner: object = scope; owner !== Object.prototype; owner = Object.getPrototypeOf(owner)) {
    // `Reflect.deleteProperty` returns false for a property that cannot be deleted, where `delete`
    // would throw in a module. `fetch` goes, for instance, and `setTimeout` stays.
    for (const name of Object.getOwnPropertyNames(owner)) if (!KEPT.test(name)) Reflect.deleteProperty(owner, name);
  }
}

function screenCalls({ name, canvas, insets }: Launch) {
  const { width: windowWidth, height: windowHeight } = canvas;
  // The first `createCanvas` takes the visible canvas out of this list; later ones find it empty
  // and get a new canvas of 1 by 1. The game must therefore create its display canvas first.
  const unused = [canvas];
  // `bottom` is a position from the top, not a height: a window of 640 with a bottom inset of 34
  // gives 606.
  const safeArea = { top: insets.top, bottom: windowHeight - insets.bottom };
  return {
    createCanvas: () => (unused.pop() ?? new Canvas(1, 1)) as unknown as HTMLCanvasElement,
    getSystemInfoSync: () => ({ windowWidth, windowHeight, pixelRatio: 1, safeArea }),
    getMenuButtonBoundingClientRect: () => ({ bottom: insets.top + 40 }),
    [name === "wx" ? "createWebAudioContext" : "getAudioContext"]: silentAudio,
    onTouchStart: on("touchStart"),
    onTouchMove: on("touchMove"),
    onTouchEnd: on("touchEnd"),
    onTouchCancel: on("touchCancel"),
    // No keyboard appears. A test enters text by emitting "keyboardComplete".
    showKeyboard: () => note("showKeyboard"),
    hideKeyboard: () => note("hideKeyboard"),
    onKeyboardComplete: on("keyboardComplete"),
    onShow: on("show"),
    onHide: on("hide"),
  } satisfies Partial<Runtime> & Record<string, unknown>;
}

/** A worker has no sound: this takes the files and counts what is played. */
function silentAudio() {
  return {
    state: "running",
    suspend() {},
    resume() {},
    // Accepts any bytes and calls `done` before it returns.
    decodeAudioData: (bytes: ArrayBuffer, done: (sound: unknown) => void) => done({ bytes: bytes.byteLength }),
    createGain: () => ({ gain: {}, connect() {}, disconnect() {} }),
    // Each start adds one "sound" to `calls`, which is how a test can count them.
    createBufferSource: () => ({ connect() {}, start: () => note("sound"), stop() {} }),
  };
}

/**
 * The package's files as the game may see them. `absent` holds the sub-packages that are not
 * loaded yet; `loadSubpackage` shortens it, and `read` refuses paths that it still covers.
 */
function fileCalls() {
  // Read synchronously, so that the list is complete before the package's first script runs.
  const { subpackages, subPackages } = JSON.parse(readNow("game.json", "text") as string);
  const absent: { name: string; root: string }[] = subpackages ?? subPackages;

  async function read(path: string): Promise<Response> {
    // The file server would deliver these files anyway; this makes a game that reads them too
    // early fail.
    if (absent.some(({ root }) => path.startsWith(root))) throw new Error(`${path}: its sub-package is not loaded`);
    const response = await fetchUrl(`/${path}`);
    if (!response.ok) throw new Error(`${path}: no such file`);
    return response;
  }

  return {
    loadSubpackage({ name, success, fail }) {
      note(`loadSubpackage ${name}`);
      const at = absent.findIndex((subpackage) => subpackage.name === name);
      // A sub-package that was loaded before is no longer in the list, so a second load fails like
      // an unknown name.
      if (at < 0) return fail({ errMsg: `no sub-package ${name} to load` });
      // It leaves the list before its script runs, so that script can already read its own files.
      // `root` must end with a slash: "sub/" gives "/sub/game.js".
      runScript(`/${absent.splice(at, 1)[0]!.root}game.js`);
      // Reports success in a later task, after `loadSubpackage` has returned to the game.
      setTimeout(success);
    },
    getFileSystemManager: () => ({
      // Any `encoding` gives text, whichever it names; without one the data is an ArrayBuffer.
      readFile: ({ filePath, encoding, success, fail }) =>
        void read(filePath).then(
          async (file) => success({ data: await (encoding ? file.text() : file.arrayBuffer()) }),
          (error) => fail({ errMsg: String(error) }),
        ),
    }),
    // A canvas, because WebGL takes nothing else here that can be filled later.
    createImage() {
      const image = new Canvas(1, 1) as OffscreenCanvas & RuntimeImage;
      const load = async (path: string) => {
        const bitmap = await decodeImage(new Bytes([await (await read(path)).arrayBuffer()]));
        // The size comes before the drawing, because setting it clears a canvas.
        Object.assign(image, { width: bitmap.width, height: bitmap.height });
        image.getContext("2d", { willReadFrequently: true })!.drawImage(bitmap, 0, 0);
      };
      // Setting `src` starts the load and picks up `onload` and `onerror` at that moment, so the
      // game has to assign both beforehand.
      return Object.defineProperty(image, "src", { set: (path) => load(path).then(image.onload, image.onerror) });
    },
    loadFont(path) {
      if (!path.endsWith(".ttf")) return null;
      note("loadFont");
      // The number of fonts so far keeps the family names apart: "font 0", then "font 1" if none
      // were there before.
      const font = new Font(`font ${fonts.size}`, readNow(path, "arraybuffer"));
      fonts.add(font);
      // A family name with a space can come back in quotes, which are no part of the name.
      return font.family.replaceAll('"', "");
    },
    getStorageSync: (key) => control.storage[key] ?? "",
    setStorageSync: (key, value) => Reflect.set(control.storage, key, value),
    removeStorageSync: (key) => Reflect.deleteProperty(control.storage, key),
  } satisfies Partial<Runtime>;
}

/**
 * Blocks until the file is there, for calls that must return their result directly. Only a worker
 * may combine a synchronous request with a response type; a page would throw.
 */
function readNow(path: string, type: XMLHttpRequestResponseType): string | ArrayBuffer {
  const request = new Xhr();
  request.open("GET", `/${path}`, false);
  request.responseType = type;
  request.send();
  return request.response;
}

function networkCalls(): RuntimeNetwork {
  return {
    async request({ url, method, header, data, dataType, success, fail, complete }) {
      try {
        // A string is sent as it is and anything else as JSON. Undefined data stays undefined,
        // which leaves a GET without the body that `fetch` would reject.
        const body = typeof data === "string" ? data : JSON.stringify(data);
        const response = await fetchUrl(url, { method, headers: header, body });
        // An HTTP error such as 404 also arrives here, with its status code. `fail` is for a
        // request that got no answer or whose body cannot be read.
        success({ statusCode: response.status, data: await (dataType === "json" ? response.json() : response.text()) });
      } catch (error) {
        fail({ errMsg: `request:fail ${error}` });
      }
      complete();
    },
    connectSocket({ url }) {
      const socket = new Socket(url);
      // Without this, binary messages would arrive as Blobs.
      socket.binaryType = "arraybuffer";
      return {
        // Each of these sets the socket's single handler, so a second registration replaces the
        // first.
        onOpen: (onopen) => Object.assign(socket, { onopen }),
        onMessage: (onmessage) => Object.assign(socket, { onmessage }),
        onError: (onerror) => Object.assign(socket, { onerror }),
        onClose: (onclose) => Object.assign(socket, { onclose }),
        send({ data }) {
          // A browser's socket would take a view as well, so the mistake would go unnoticed
          // without this check.
          if (!(data instanceof ArrayBuffer)) throw new Error("A socket sends an ArrayBuffer, not a view of one");
          socket.send(data);
        },
        close: () => socket.close(),
      };
    },
  };
}

function platformCalls({ name, account }: Launch): DouyinRuntime & Partial<Pick<Runtime, "restartMiniProgram">> {
  // Only added to the runtime when its name is "tt".
  const sidebar: DouyinRuntime = {
    checkScene: ({ success }) => success({ isExist: true }),
    navigateToScene: ({ scene }) => note(`navigateToScene ${scene}`),
  };
  return {
    ...(name === "tt" && sidebar),
    login({ success, fail }) {
      note("login");
      // Read at each call: a login can fail at first and succeed once the test has called
      // `grantLogin`. The code is the account's name, as the credential check in `TestRelease`
      // expects.
      if (control.grantsLogin) success({ code: account });
      else fail({ errMsg: "login:fail cancel" });
    },
    createRewardedVideoAd: ({ adUnitId }) => ({
      // Showing an advert only notes it. It ends when a test emits "advertClosed", which reaches
      // the listeners of all advert objects, since they share that event.
      show: async () => note(`advert ${adUnitId}`),
      onClose: on<AdClosed>("advertClosed"),
      offClose: (listener) => listeners.get("advertClosed")?.delete(listener),
    }),
    // Only noted: the game keeps running in the same worker.
    restartMiniProgram: () => note("restart"),
  };
}
