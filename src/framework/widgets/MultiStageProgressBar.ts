import { ProgressBar, registerComponent } from "#engine";

/** A bar whose stages cover unequal lengths, such as three quarters of the bar for the first quarter of the way. */
export class MultiStageProgressBar extends ProgressBar {
  /** Progress at which each stage ends, rising. A last stage up to 1 is added. */
  stageProgress: number[] = [];
  /** Length of the bar at which each stage ends. */
  stageLength: number[] = [];

  private written = 0;

  override onLoad(): void {
    if (this.stageProgress.length !== this.stageLength.length) {
      console.error("[MultiStageProgressBar] stageProgress.length !== stageLength.length");
      return;
    }
    super.onLoad();
  }

  override get progress(): number {
    return this.stageProgress?.length ? this.written : super.progress;
  }

  override set progress(value: number) {
    // The base writes its first value before these fields exist.
    if (!this.stageProgress?.length) {
      super.progress = value;
      return;
    }
    this.written = value;
    const ratio = this.ratioAt(value);
    if (ratio === null || ratio === this.shownRatio) return;
    this.shownRatio = ratio;
    this.redraw();
  }

  private ratioAt(value: number): number | null {
    const ends = [...this.stageProgress, 1];
    const stage = ends.findIndex((end) => end >= value);
    if (stage < 0) return null;
    const lengths = [...this.stageLength, this.total];
    const from = stage === 0 ? 0 : ends[stage - 1];
    const fromLength = stage === 0 ? 0 : lengths[stage - 1];
    const ratio = (value - from) / (ends[stage] - from);
    return (fromLength + (lengths[stage] - fromLength) * ratio) / this.total;
  }
}

registerComponent("MultiStageProgressBar", MultiStageProgressBar, ["stageProgress", "stageLength"]);
