// What libraries and the engine take for granted and a mini-game runtime may lack. Import it before anything else.
import { decodeUtf8 } from "./decodeUtf8";

const scope = globalThis as Partial<Record<"performance" | "navigator" | "TextDecoder", unknown>>;
const started = Date.now();

scope.performance ??= { now: () => Date.now() - started };
// PixiJS reads it while it is imported, before it can be given an adapter.
scope.navigator ??= { userAgent: "" };
// For the texts in the server's messages.
scope.TextDecoder ??= class {
  decode = (bytes: Uint8Array | ArrayBuffer) => decodeUtf8(new Uint8Array(bytes));
};
