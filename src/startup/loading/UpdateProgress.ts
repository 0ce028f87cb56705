/*
 * Keeps the sums behind the update's bar and text lines. A found package raises the total, a
 * snapshot puts the current package's bytes on top of the finished ones, and completion counts the
 * package at its announced size.
 */
import type { HotUpdateProgress } from "#framework";
import { bytesText, speedText } from "./updateTexts";

/** Adds up the packages of one update run. */
export class UpdateProgress {
  private readonly sizes = new Map<string, number>();
  private total = 0;
  private downloaded = 0;
  private completed = 0;
  private speed = 0;
  /**
   * Negative means not known and is shown as "--"; 0 is shown as "0秒".
   */
  private remaining = -1;

  /** From 0 to 1. A package that turns out to need an update too makes it less. */
  get ratio(): number {
    // With 30 of 40 bytes it is 0.75; a further package of 60 makes it 30 of 100, or 0.3.
    return this.total > 0 ? Math.min(1, this.downloaded / this.total) : 0;
  }

  get hasTotal(): boolean {
    return this.total > 0;
  }

  find(bundleName: string, bytes: number): void {
    this.sizes.set(bundleName, bytes);
    this.total += bytes;
  }

  advance({ downloadedBytes, downloadSpeed, remainTime }: HotUpdateProgress): void {
    // Replaced, not added to: 40 finished and 15 in the snapshot make 55.
    this.downloaded = this.completed + downloadedBytes;
    this.speed = downloadSpeed;
    this.remaining = remainTime;
  }

  complete(bundleName: string): void {
    // A package that was never announced adds 0.
    this.completed += this.sizes.get(bundleName) ?? 0;
    this.downloaded = this.completed;
  }

  sizeLine(files: number | undefined): string {
    return `总大小 ${bytesText(this.total)} | 文件 ${files ?? 0} 个`;
  }

  transferLine(): string {
    const remaining = this.remaining >= 0 ? `${this.remaining}秒` : "--";
    return `${bytesText(this.downloaded)} / ${bytesText(this.total)} | ${speedText(this.speed)} | 剩余 ${remaining}`;
  }
}
