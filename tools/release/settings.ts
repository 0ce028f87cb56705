import { ed25519 } from "@noble/curves/ed25519.js";
import { bytesToHex, hexToBytes } from "@noble/hashes/utils.js";

/** By the name of the environment variable. Only those that begin with `VITE_` get into the game. */
export type Settings = Readonly<Record<string, string | undefined>>;

/** A setting that is there and cannot be used. */
export class SettingError extends Error {}

const KEY = /^[0-9a-f]{64}$/i;

/** Without one of these a platform cannot log in, update or pay for an advert. */
const NEEDED = [
  "VITE_CLIENT_API_HOST",
  "VITE_CLIENT_SALT",
  "VITE_UPDATE_URL",
  "VITE_UPDATE_KEY",
  "VITE_WECHAT_APP_ID",
  "VITE_WECHAT_REWARD_AD_UNIT",
  "VITE_DOUYIN_APP_ID",
  "VITE_DOUYIN_REWARD_AD_UNIT",
];

/** One line that names the missing settings, or null when there are none. */
export function describeMissing(settings: Settings): string | null {
  const missing = NEEDED.filter((name) => !settings[name]);
  if (missing.length === 0) return null;
  const backEnd = settings.VITE_CLIENT_API ?? "127.0.0.1";
  const result = settings.VITE_CLIENT_API_HOST ? "" : ` The game will look for its servers at ${backEnd}.`;
  return `Built without ${missing.join(", ")}.${result}`;
}

/** Adds the public key of the private one, and the time as the version where none is given. */
export function completeSettings(settings: Settings): Settings {
  const { UPDATE_PRIVATE_KEY: privateKey, VITE_UPDATE_KEY: given, VITE_UPDATE_URL: url } = settings;
  const version = settings.UPDATE_VERSION || String(Math.floor(Date.now() / 1000));
  if (!/^[1-9]\d{0,14}$/.test(version)) throw new SettingError("UPDATE_VERSION must be a whole number above 0.");
  if (url && !url.startsWith("https://")) throw new SettingError("VITE_UPDATE_URL must be an https address.");
  if (given && !isPublicKey(given))
    throw new SettingError("VITE_UPDATE_KEY must be the key that a signed build printed.");
  if (!privateKey) return { ...settings, UPDATE_VERSION: version };

  if (!KEY.test(privateKey)) throw new SettingError("UPDATE_PRIVATE_KEY must be 64 hexadecimal digits.");
  const publicKey = bytesToHex(ed25519.getPublicKey(hexToBytes(privateKey)));
  if (given && given.toLowerCase() !== publicKey) {
    throw new SettingError("VITE_UPDATE_KEY does not belong to UPDATE_PRIVATE_KEY: the game would refuse its updates.");
  }
  return { ...settings, UPDATE_VERSION: version, VITE_UPDATE_KEY: publicKey };
}

/** An application that is shipped with anything else can never be updated. */
function isPublicKey(text: string): boolean {
  if (!KEY.test(text) || !ed25519.utils.isValidPublicKey(hexToBytes(text), false)) return false;
  return !ed25519.Point.fromHex(text).isSmallOrder();
}
