/*
 * Compares the stage machine with the values seen on the previous call and turns the difference
 * into moves of the wave strip. A new list of waves builds the strip anew; otherwise a change of
 * status or index moves the arrow and the ticks. The last values are stored only after the strip
 * has reacted, because the end of a fight shows only as a step from fighting to idle.
 */
import { BattleSystem, type StageMachine, type StageStatus } from "#battle/world";
import type { WaveRow } from "#data";
import { isValid, scenes } from "#engine";
import { WaveStrip } from "./WaveStrip";

const STRIP_PATH = "Game/map/battleInfoNode/wavesNode";

/** Keeps the strip of wave icons in step with the stage machine. */
export class WaveBarSystem extends BattleSystem {
  private strip: WaveStrip | null = null;
  /**
   * Compared by identity: a new array is laid out anew even when its rows are equal.
   */
  private shownWaves: readonly WaveRow[] | null = null;
  private lastStatus: StageStatus = "loading";
  private lastWaveIndex = -1;
  /** The item that the arrow points at or is gliding to. */
  private arrowIndex = 0;

  override process(): void {
    const stage = this.battle.waveSpawnSystemRef;
    if (!stage || stage.totalWaves === 0) return;
    if (!this.strip || !isValid(this.strip.root)) this.strip = WaveStrip.of(scenes.at(STRIP_PATH));
    if (!this.strip) return;
    if (stage.waveConfigs !== this.shownWaves) this.layOut(this.strip, stage);
    else if (stage.status !== this.lastStatus || stage.currentWaveIndex !== this.lastWaveIndex)
      this.follow(this.strip, stage);
    this.lastStatus = stage.status;
    this.lastWaveIndex = stage.currentWaveIndex;
  }

  private layOut(strip: WaveStrip, stage: StageMachine): void {
    this.shownWaves = stage.waveConfigs;
    strip.layOut(stage.waveConfigs);
    // A resumed dungeon begins further on.
    this.jumpTo(strip, stage.currentWaveIndex + (stage.status === "idle" ? 1 : 0));
  }

  private follow(strip: WaveStrip, { status, currentWaveIndex: index, totalWaves }: StageMachine): void {
    if (status === "all_cleared") {
      strip.markCleared(totalWaves);
    } else if (this.lastStatus === "fighting" && status === "idle") {
      // Of 7 waves, index 2 sends the arrow to 3, while index 6 leaves it at 6.
      this.arrowIndex = Math.min(index + 1, totalWaves - 1);
      strip.glide(index, this.arrowIndex);
      strip.markCleared(index + 1);
    } else if (status === "fighting" && index !== this.arrowIndex) {
      // Skipped when the arrow already aims at this wave, since snapping would cut a running glide
      // short.
      this.jumpTo(strip, index);
    }
  }

  private jumpTo(strip: WaveStrip, index: number): void {
    this.arrowIndex = Math.max(0, index);
    strip.snapTo(this.arrowIndex);
    strip.markCleared(this.arrowIndex);
  }
}
