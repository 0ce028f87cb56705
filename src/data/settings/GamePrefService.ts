import { isJsonObject } from "../isJsonObject";
import { safeStorage } from "./SafeStorage";

const STORAGE_KEY = "qo_framework_gamePref";

/** The device's settings. */
export interface IGamePrefModel {
  /** 0 to 1. */
  bgmVolume: number;
  isBgmOn: boolean;
  /** 0 to 1. */
  sfxVolume: number;
  isSfxOn: boolean;
  isVibrateOn: boolean;
  /** Never stored: off after every start. */
  isAutoBattleOn: boolean;
}

/** In the order in which they are stored. */
export const DefaultGamePrefModel: Readonly<IGamePrefModel> = {
  bgmVolume: 1,
  isBgmOn: true,
  sfxVolume: 1,
  isSfxOn: true,
  isVibrateOn: false,
  isAutoBattleOn: false,
};

/** Holds the settings. Change the fields of `gamePrefModel` in place and call `save`. */
export class GamePrefService {
  readonly gamePrefModel: IGamePrefModel;

  constructor() {
    const stored = readStored();
    this.gamePrefModel = { ...DefaultGamePrefModel, ...stored, isAutoBattleOn: false };
    if (!stored) this.save();
  }

  setAutoBattleOn(enabled: boolean): void {
    this.gamePrefModel.isAutoBattleOn = enabled;
  }

  save(): void {
    safeStorage.setItem(STORAGE_KEY, JSON.stringify({ ...this.gamePrefModel, isAutoBattleOn: false }));
  }
}

/** Null when nothing usable is stored: broken settings must not keep the game from starting. */
function readStored(): Partial<IGamePrefModel> | null {
  const text = safeStorage.getItem(STORAGE_KEY);
  if (!text) return null;
  try {
    const stored: unknown = JSON.parse(text);
    if (isJsonObject(stored)) return stored;
  } catch {
    // Told below.
  }
  console.warn("[GamePrefService] 设置数据已损坏，恢复默认设置");
  return null;
}
