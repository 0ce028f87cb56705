import { createReadStream, statSync } from "node:fs";
import type { IncomingMessage, ServerResponse } from "node:http";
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
    const file = join(folder, decodeURIComponent(new URL(url, "http://page").pathname));
    return file.startsWith(folder + sep) && statSync(file).isFile() ? file : null;
  } catch {
    return null;
  }
}
