import { Context, Vibrator } from "#framework";
import { GamePrefService } from "./GamePrefService";

/** What both mini-game runtimes offer; some phones lack the short one. */
interface VibratingRuntime {
  vibrateShort?(): void;
  vibrateLong?(): void;
}

/** Vibrates the phone, where the game runs as a mini-game and the player wants it. */
export class DeviceService extends Vibrator {
  vibrateShort(): void {
    this.runtime()?.vibrateShort?.();
  }

  vibrateLong(): void {
    this.runtime()?.vibrateLong?.();
  }

  private runtime(): VibratingRuntime | undefined {
    if (!Context.requireService(GamePrefService).gamePrefModel.isVibrateOn) return undefined;
    const { wx, tt } = globalThis as { wx?: VibratingRuntime; tt?: VibratingRuntime };
    return wx ?? tt;
  }
}
