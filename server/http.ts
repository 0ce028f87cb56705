/*
 * Answers signed POSTs to /cli_api with the server list or the announcement, and lends its JSON
 * reading and writing to other HTTP handlers. A body is read and parsed, its digest checked, and
 * only then is its payload decoded to choose the answer. A bad digest or unknown method still
 * travels with status 200, told apart by a nonzero `ret`; a wrong path or HTTP method gets a bare
 * 404.
 */
import { createHash } from "node:crypto";
import type { IncomingMessage, ServerResponse } from "node:http";
import { NOTICE, SERVER_NAME } from "./config";

const LONGEST_BODY = 64 * 1024;

const WRONG_DIGEST = 1;
const UNKNOWN_METHOD = 2;

/**
 * Lowercase hex, as `digest("hex")` writes it; the `s` flag lets the rest contain line breaks.
 */
const SIGNED = /^([0-9a-f]{32})(.*)$/s;

/** A page may come from another port, and the answers hold nothing private. */
const HEADERS = {
  "Access-Control-Allow-Origin": "*",
  "Access-Control-Allow-Headers": "Content-Type",
  "Access-Control-Allow-Methods": "POST, OPTIONS",
};

interface Reply {
  ret: number;
  msg: string;
  data: object;
}

const refused = (ret: number, msg: string): Reply => ({ ret, msg, data: {} });
const fromBase64 = (text: string): string => Buffer.from(text, "base64").toString();

/**
 * Counts bytes before keeping a chunk, so 65,536 pass and one more throws. Decoding waits for the
 * joined chunks, since a character may be split between two. Empty or malformed JSON rejects too,
 * so callers must catch.
 */
export async function readJson(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  let length = 0;
  for await (const chunk of request) {
    length += chunk.length;
    if (length > LONGEST_BODY) throw new RangeError("the request is too long");
    chunks.push(chunk);
  }
  return JSON.parse(Buffer.concat(chunks).toString());
}

export function sendJson(response: ServerResponse, value: object, headers: Record<string, string> = {}): void {
  response.writeHead(200, { ...headers, "Content-Type": "application/json; charset=utf-8" });
  response.end(JSON.stringify(value));
}

/** The server list and the announcement, which a client asks for before it logs in. */
export class ClientInterface {
  constructor(
    private readonly salt: string,
    private readonly isInMaintenance: () => boolean,
  ) {}

  async handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    if (request.method === "OPTIONS") {
      response.writeHead(204, HEADERS).end();
      return;
    }
    if (request.method !== "POST" || request.url !== "/cli_api") {
      response.writeHead(404, HEADERS).end();
      return;
    }
    const body = await readJson(request).catch(() => undefined);
    sendJson(response, this.answer(body, request.headers.host ?? ""), HEADERS);
  }

  private answer(body: unknown, host: string): Reply {
    const { timestamp, param } = Object(body) as { timestamp?: unknown; param?: unknown };
    // Without a match `digest` stays undefined, which equals no hash, so a missing or malformed
    // `param` ends as a wrong digest.
    const [, digest, payload = ""] = SIGNED.exec(typeof param === "string" ? fromBase64(param) : "") ?? [];
    if (
      typeof timestamp !== "number" ||
      digest !== createHash("md5").update(`${this.salt}${timestamp}`).digest("hex")
    ) {
      return refused(WRONG_DIGEST, "签名错误");
    }
    switch (methodOf(payload)) {
      case "cli.server_info":
        return success({
          server_list: [{ sn: 1, name: SERVER_NAME, ws_url: `ws://${host}/ws`, state: this.isInMaintenance() ? 1 : 0 }],
        });
      case "cli.notice_info":
        // The client has words of its own for a closed server.
        return success({ notice: this.isInMaintenance() ? { ...NOTICE, content: "" } : NOTICE });
      default:
        return refused(UNKNOWN_METHOD, "未知接口");
    }
  }
}

const success = (data: object): Reply => ({ ret: 0, msg: "", data });

/**
 * The payload is base64 inside the already decoded `param`. Whatever fails to parse gives
 * undefined, which `answer` reports as an unknown method.
 */
function methodOf(payload: string): unknown {
  try {
    return Object(JSON.parse(fromBase64(payload))).method;
  } catch {
    return undefined;
  }
}
