/*
 * Acts on what the settings screen changes: a volume is stored and then passed to the audio
 * service, a code is pasted or sent, the announcement is opened. The volumes arrive through
 * subscriptions made in the constructor, so the view calls no method for them.
 */
import { AudioService } from "#data";
import { BindModel, Context, openScreen, ViewKeys, ViewModelBase } from "#framework";
import { SdkService } from "#platform";
import { AnnouncementSource } from "./ports";
import { SettingModel } from "./SettingModel";

@BindModel(SettingModel)
export class SettingViewModel extends ViewModelBase<SettingModel> {
  constructor() {
    super();
    this.model.bgmVolume.on((volume) => this.onBgmSliderChanged(volume));
    this.model.sfxVolume.on((volume) => this.onSfxSliderChanged(volume));
  }

  cdkRequest(): void {
    this.logInfo("SettingViewModel", "点击发送");
    this.model.cdkRequest();
  }

  async pasteCode(): Promise<void> {
    const result = await Context.getService(SdkService)?.readClipboardText();
    const code = result?.text?.trim();
    if (code) this.model.codeStr.value = code;
    // A blank text and an absent SdkService both leave codeStr as it was. The toast then gives the
    // result's own message, or says that the clipboard is empty when there is none.
    this.showToast(code ? "粘贴成功" : result?.errMsg || "剪贴板为空");
  }

  openAnnouncement(): void {
    openScreen(ViewKeys.AnnouncementView, { notice: Context.getService(AnnouncementSource)?.getStartupAnnouncement() });
  }

  private onBgmSliderChanged(volume: number): void {
    this.model.setBgmVolume(volume);
    Context.requireService(AudioService).setBgmVolume(volume);
  }

  private onSfxSliderChanged(volume: number): void {
    this.model.setSfxVolume(volume);
    // The sound gets the unrounded value: at 0.456 the model stores 0.46 and 0.456 is heard.
    Context.requireService(AudioService).setSfxVolume(volume);
  }
}
