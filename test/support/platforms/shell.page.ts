// The page's side of the stand-in shell. Files and bridge calls go to `StandInShell`, and wait for its answer.
import type { NativeShell } from "#engine/device/nativeShell";
import type { NativeReflection } from "#platform/nativeReflection";
import { UPDATE_URL, UPDATES_PATH } from "./updateServer";

/** The folders in the shell's own file system. */
const [SHIPPED, WRITABLE] = ["/shipped", "/writable"];

function ask<Answer>(call: string, args: unknown[], body?: Uint8Array): Answer {
  const request = new XMLHttpRequest();
  request.open("POST", `/call/${call}?${encodeURIComponent(JSON.stringify(args))}`, false);
  request.send(body as Uint8Array<ArrayBuffer> | undefined);
  const { answer, error } = JSON.parse(request.responseText);
  if (error) throw new Error(error);
  return answer;
}

const nativeShell: NativeShell = {
  os: "android",
  files: {
    writableDir: WRITABLE,
    searchPaths: [SHIPPED],
    list: (dir) => ask("list", [dir]),
    exists: (path) => ask("exists", [path]),
    makeDir: (path) => ask("makeDir", [path]),
    move: (from, to) => ask("move", [from, to]),
    removeFile: (path) => ask("remove", [path]),
    removeDir: (path) => ask("remove", [path]),
    read(path) {
      const base64 = ask<string | null>("read", [path]);
      return base64 === null ? null : Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
    },
    write: (path, bytes) => ask("write", [path], bytes),
    async writePng(path, rgba, width, height) {
      const canvas = new OffscreenCanvas(width, height);
      canvas.getContext("2d")!.putImageData(new ImageData(new Uint8ClampedArray(rgba), width, height), 0, 0);
      ask("write", [path], new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer()));
    },
  },
  urlOf: encodeURI,
  openUrl: (url) => ask("openUrl", [url]),
  async restart() {
    ask("restart", []);
    location.reload();
  },
};

const nativeReflection: NativeReflection = {
  /** Answers later and through the callback, as a dialog of the platform does. */
  callStatic(_class, _method, _signature, action, params, callbackId) {
    const answer = JSON.stringify(ask("bridge", [action, JSON.parse(params!)]));
    if (callbackId) setTimeout(() => Reflect.get(globalThis, "__nativeSdkCallback")(callbackId, answer));
    return "";
  },
};

Object.assign(globalThis, { nativeShell, nativeReflection });

// No part of a real shell: the test's update server has no certificate, so its requests are led there from here.
globalThis.XMLHttpRequest = class extends XMLHttpRequest {
  override open(method: string, url: string, isAsync = true): void {
    super.open(method, url.replace(UPDATE_URL, UPDATES_PATH), isAsync);
  }
};
