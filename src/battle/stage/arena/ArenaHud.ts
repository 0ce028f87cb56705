import type { ArenaAreaRow } from "#data";
import type { ArenaHudLabels } from "../hud/BattleHudController";

/** Minutes and seconds, rounded up: 59.2 is "1:00". */
export function formatArenaTime(seconds: number): string {
  const whole = Math.max(0, Math.ceil(seconds));
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, "0")}`;
}

/** The three labels of a duel. Called every frame, it builds a text only when the second changes. */
export class ArenaHud {
  private shownTime = Number.NaN;
  private shownCountdown = Number.NaN;

  constructor(private readonly labels: ArenaHudLabels) {}

  preloadDigits(): void {
    this.labels.arenaEndTimeLabel?.preloadGlyphs("0123456789");
    this.labels.arenaDownTimeLabel?.preloadGlyphs("321");
  }

  showName(area: ArenaAreaRow | null): void {
    const label = this.labels.arenaNameLabel;
    if (label) label.text = area?.name?.trim() || `Arena ${area?.id ?? ""}`;
  }

  showTime(seconds: number): void {
    const label = this.labels.arenaEndTimeLabel;
    const whole = Math.ceil(seconds);
    if (!label || whole === this.shownTime) return;
    this.shownTime = whole;
    label.text = formatArenaTime(whole);
  }

  /** Hides the label at 0. */
  showCountdown(seconds: number): void {
    const label = this.labels.arenaDownTimeLabel;
    const whole = Math.ceil(seconds);
    if (!label || whole === this.shownCountdown) return;
    this.shownCountdown = whole;
    label.node.active = whole > 0;
    label.text = whole > 0 ? String(whole) : "";
  }
}
