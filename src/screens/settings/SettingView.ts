/*
 * Ties the sliders and the code box to the model's observables in both directions, and passes
 * button taps to the view model. Storing a volume and making it heard is not done here:
 * SettingViewModel listens to the same observables.
 */
import { type Box, type EditBox, registerComponent, type Slider } from "#engine";
import { Binder, BindViewModel, EditBoxAdapter, type Observable, SliderAdapter, ViewBase } from "#framework";
import { SettingViewModel } from "./SettingViewModel";

/** The width of a slider's filled part at full volume. */
export const SLIDER_MAX_WIDTH = 244;

/** Volumes, the gift code and the announcement. */
@BindViewModel(SettingViewModel)
export class SettingView extends ViewBase<SettingViewModel> {
  bgmSlider!: Slider;
  sfxSlider!: Slider;
  bgmUITransform!: Box;
  sfxUITransform!: Box;
  codeEditBox!: EditBox;

  onCreate(): void {
    const { bgmVolume, sfxVolume, codeStr } = this.viewModel.model;
    bindVolume(bgmVolume, this.bgmSlider, this.bgmUITransform);
    bindVolume(sfxVolume, this.sfxSlider, this.sfxUITransform);
    Binder.bindTwoWay(codeStr, new EditBoxAdapter(this.codeEditBox));
  }

  onClickSend(): void {
    this.viewModel.cdkRequest();
  }

  /**
   * Puts the clipboard's text into the box; sending it takes a tap of its own.
   */
  onClickPrint(): void {
    this.viewModel.pasteCode();
  }

  onClickAnn(): void {
    this.viewModel.openAnnouncement();
  }
}

function bindVolume(volume: Observable<number>, slider: Slider, filling: Box): void {
  const fill = (ratio: number) => {
    filling.width = ratio * SLIDER_MAX_WIDTH;
  };
  Binder.bindTwoWay(volume, new SliderAdapter(slider));
  volume.on(fill);
  // The bar has to match the stored volume before the first change: at 0.46 it is 0.46 * 244 =
  // 112.24 wide.
  fill(volume.value);
}

registerComponent("SettingView", SettingView, [
  "bgmSlider",
  "sfxSlider",
  "bgmUITransform",
  "sfxUITransform",
  "codeEditBox",
]);
