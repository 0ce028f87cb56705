/*
 * Holds the volumes and the gift code as observables, and writes volumes to the saved preferences.
 * The setters leave the observables alone, so these keep the exact value of the slider while the
 * stored one is rounded.
 */
import { GamePrefService } from "#data";
import { Context, GameUtil, ModelBase, Observable } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";

export class SettingModel extends ModelBase {
  /**
   * Must stay the first field, because the initial volumes below are read from it.
   */
  private readonly gamePrefService = Context.requireService(GamePrefService);

  readonly bgmVolume = new Observable(this.gamePrefService.gamePrefModel.bgmVolume);
  readonly sfxVolume = new Observable(this.gamePrefService.gamePrefModel.sfxVolume);
  readonly codeStr = new Observable("");

  setBgmVolume(volume: number): void {
    this.store("bgmVolume", volume);
  }

  setSfxVolume(volume: number): void {
    this.store("sfxVolume", volume);
  }

  cdkRequest(): void {
    if (this.codeStr.value) NetUtil.send(c2s_proto_id.c2s_redeem_code, { code: this.codeStr.value });
  }

  private store(setting: "bgmVolume" | "sfxVolume", volume: number): void {
    // Limited to 0 to 1 and kept in hundredths: 0.456 becomes 0.46.
    this.gamePrefService.gamePrefModel[setting] = Math.round(GameUtil.clamp(volume, 0, 1) * 100) / 100;
    this.gamePrefService.save();
  }
}
