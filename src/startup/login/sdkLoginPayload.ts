import type { PlatformFields, SdkLoginResult } from "#platform";
import type { c2s_user_login } from "#protocol";

export type SdkLogin = Partial<SdkLoginResult>;

/** What a platform proves the player with, before it is known to be complete. */
interface Credential {
  name: "wx" | "douyin" | "taptap";
  appId: string;
  fields: Record<string, string>;
}

/** The log-in request for what a platform's log-in gave, or null when that proves nobody. */
export function buildSdkLoginPayload(result: SdkLogin, channelId: number): c2s_user_login | null {
  const credential = credentialOf(result);
  if (!credential || Object.values(credential.fields).includes("")) return null;
  const raw = rawOf(result);
  const appId = textOf(result.appId, raw["appId"], raw["app_id"], raw["platform"], result.platform);
  return { channel_id: channelId, app_id: appId || credential.appId, [credential.name]: credential.fields };
}

/** For the log: which parts of the credential did not come. */
export function namesOfMissing(result: SdkLogin): string[] {
  const credential = credentialOf(result);
  if (!credential) return ["platform"];
  const { name, fields } = credential;
  return Object.keys(fields).flatMap((field) => (fields[field] === "" ? [`${name}.${field}`] : []));
}

function credentialOf(result: SdkLogin): Credential | null {
  const raw = rawOf(result);
  const platform = textOf(raw["platform"], result.platform).toLowerCase();

  if (platform === "wechat") {
    return { name: "wx", appId: "wechat", fields: { code: trimmed(result.code, raw["code"]) } };
  }

  const anonymous = [result.anonymousCode, raw["anonymousCode"]];
  if (platform === "douyin" || anonymous.some((code) => textOf(code) !== "")) {
    const code = trimmed(result.code, raw["code"], ...anonymous);
    return { name: "douyin", appId: "douyin", fields: { code } };
  }

  const token = (raw["accessToken"] ?? {}) as PlatformFields;
  const part = (name: "kid" | "mac_key" | "token_type" | "mac_algorithm", camel: string): string =>
    trimmed(result[name], raw[name], raw[camel], token[name], token[camel]);
  const fields = {
    kid: part("kid", "kid"),
    mac_key: part("mac_key", "macKey"),
    token_type: part("token_type", "tokenType"),
    mac_algorithm: part("mac_algorithm", "macAlgorithm"),
  };
  const isTapTap = platform === "taptap" || fields.kid !== "" || fields.mac_key !== "";
  return isTapTap ? { name: "taptap", appId: "taptap", fields } : null;
}

const rawOf = ({ raw }: SdkLogin): PlatformFields => (raw ?? {}) as PlatformFields;

/** The first value that there is. An empty text is one, and keeps later ones from being asked. */
function textOf(...values: unknown[]): string {
  return String(values.find((value) => value !== undefined && value !== null) ?? "");
}

const trimmed = (...values: unknown[]): string => textOf(...values).trim();
