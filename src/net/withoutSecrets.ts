/** Fields that let somebody else log in as the player: of login requests, of platform logins, of resumed sessions. */
const SECRETS = new Set([
  "account",
  "code",
  "anonymousCode",
  "kid",
  "mac_key",
  "macKey",
  "token",
  "accessToken",
  "access_token",
  "reconnect_token",
]);

/** The same record for the log. Whoever prints a message or a login result prints this. */
export function withoutSecrets(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutSecrets);
  if (!isRecord(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, content]) => [name, SECRETS.has(name) ? "***" : withoutSecrets(content)]),
  );
}

/** Not a 64-bit number, bytes or an error, which are one value each. */
function isRecord(value: unknown): value is object {
  if (typeof value !== "object" || value === null) return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === null || prototype === Object.prototype;
}
