import type { IncomingHttpHeaders } from "node:http";
import { isIP } from "node:net";

export interface AccessOptions {
  /** The server also answers requests that are addressed to an IP address other than the loopback. */
  network?: boolean;
  /** Pages from any other port of this machine may connect too. This is only for a server that keeps no players. */
  anyLocalPage?: boolean;
}

const LOOPBACK_NAMES = new Set(["localhost", "127.0.0.1", "[::1]"]);

const parse = (url: string): URL | undefined => (URL.canParse(url) ? new URL(url) : undefined);

/** Host names are refused because any site can point its own name at this machine (DNS rebinding). */
export function isOwnHost({ host = "" }: IncomingHttpHeaders, { network = false }: AccessOptions = {}): boolean {
  const name = parse(`http://${host}`)?.hostname ?? "";
  return LOOPBACK_NAMES.has(name) || (network && isIP(name.replace(/^\[|\]$/g, "")) !== 0);
}

/** Whether a request comes from the game's own page, or from a program that is not a browser and sends no `Origin`. */
export function isOwnClient(headers: IncomingHttpHeaders, options: AccessOptions = {}): boolean {
  if (!isOwnHost(headers, options)) return false;
  if (headers.origin === undefined) return true;
  const page = parse(headers.origin);
  if (!page) return false;
  return page.host === headers.host || (options.anyLocalPage === true && LOOPBACK_NAMES.has(page.hostname));
}
