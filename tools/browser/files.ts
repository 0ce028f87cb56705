/*
 * Serves local pages over HTTP through a chain of handlers. `serve` asks them in turn, and one
 * that has no answer calls `next` to pass the request on; after the last comes a 404. `filesOf`
 * makes such a handler from a folder, so a caller can put its own pages in front of files on disk.
 */
import { createReadStream, statSync } from "node:fs";
import { createServer, type IncomingMessage, type Server, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { extname, join, sep } from "node:path";

const TYPES: Record<string, string> = {
  ".html": "text/html; charset=utf-8",
  ".css": "text/css",
  ".js": "text/javascript",
  ".json": "application/json",
  ".png": "image/png",
  ".webp": "image/webp",
  ".woff2": "font/woff2",
  ".m4a": "audio/mp4",
  ".mp3": "audio/mpeg",
  ".ogg": "audio/ogg",
  ".wav": "audio/wav",
};

export type Handler = (request: IncomingMessage, response: ServerResponse, next: () => void) => void;

/** Serves a page on a free port of this machine. Each handler gets what those before it leave. */
export async function serve(...handlers: Handler[]): Promise<{ address: string; server: Server }> {
  const server = createServer((request, response) => {
    const ask = (at: number): void => {
      const handler = handlers[at];
      if (handler) handler(request, response, () => ask(at + 1));
      else response.writeHead(404).end();
    };
    ask(0);
  });
  // Port 0 lets the system choose a free one, which is known only once the server listens.
  await new Promise<void>((done) => server.listen(0, "127.0.0.1", done));
  return { address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`, server };
}

/** Answers with the files of a folder; whatever is not there goes on to `next`. */
export function filesOf(folder: string): Handler {
  return (request, response, next) => {
    const file = fileFor(folder, request.url ?? "/");
    if (!file) return next();
    response.writeHead(200, {
      "Content-Type": TYPES[extname(file)] ?? "application/octet-stream",
      "Cache-Control": "no-cache",
    });
    createReadStream(file).pipe(response);
  };
}

function fileFor(folder: string, url: string): string | null {
  try {
    // The query is dropped, escapes are decoded and a final slash means the index: `/a%20b/?x=1`
    // becomes `a b/index.html` in the folder.
    const file = join(folder, decodeURIComponent(new URL(url, "http://page").pathname).replace(/\/$/, "/index.html"));
    // `join` has resolved any `..` by now, so the comparison sees the real target. The separator
    // keeps `build-old` from passing as `build`. `folder` itself must be normalised and without a
    // final separator, or nothing matches.
    return file.startsWith(folder + sep) && statSync(file).isFile() ? file : null;
  } catch {
    // A malformed escape and a missing file both throw and end here, so the next handler is asked.
    return null;
  }
}
