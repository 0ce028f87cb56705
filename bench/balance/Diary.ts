import { heroPower } from "#server/rules/hero/attributes";
import type { Player } from "#server/state";
import { mustRow } from "#server/tables";

export type BattleKind = "stage" | "treasure" | "abyss" | "arena";

export interface Outcome {
  readonly won: boolean;
  /** The hero's life at its lowest, 0 to 1. */
  readonly lowestLife: number;
  readonly bossSec: number;
}

export interface Fight extends Outcome {
  readonly kind: BattleKind;
  /** The stage, the dungeon's row or the opponent. */
  readonly id: number;
  /** As the battle began. */
  readonly player: Player;
  readonly startSec: number;
  readonly endSec: number;
}

/** The stage whose waves a dungeon has. */
export const dungeonStage = (row: number): number => Math.floor(mustRow("base_dungeon", row).boss_waves[0] / 10);

const LAST_NEW_MAP = 40;

/** The kinds of things that are news when the player gets one. */
const possessionsOf = (player: Player): string[] => [
  ...player.features.map((id) => mustRow("base_func_open", id).name),
  ...Object.keys(player.talents).map((id) => mustRow("base_talent", Number(id)).name),
  ...player.relics.map(({ base_id }) => mustRow("base_relics", base_id).name),
  ...player.equips.map(({ quality }) => `quality ${quality}`),
  ...Object.keys(player.inlaid).map((id) => `sockets ${mustRow("base_gem_inlay_pos", Number(id)).pos_type}`),
  mustRow("base_class", Math.min(player.stage, LAST_NEW_MAP)).map_res,
];

const COMPACT = new Intl.NumberFormat("en", { notation: "compact", maximumSignificantDigits: 3 });
const median = (values: number[]): number => values.toSorted((a, b) => a - b)[values.length >> 1];
const minutes = (sec: number): string => (sec / 60).toFixed(0);

/** What happened in a playthrough. */
export class Diary {
  readonly fights: Fight[] = [];
  /** When the player first had each feature, talent, relic, quality of equipment, set of sockets and map. */
  readonly news = new Map<string, number>();

  noteBattle(fight: Fight): void {
    this.fights.push(fight);
  }

  noteNews(sec: number, player: Player): void {
    for (const thing of possessionsOf(player)) if (!this.news.has(thing)) this.news.set(thing, sec);
  }

  of(kind: BattleKind): Fight[] {
    return this.fights.filter((fight) => fight.kind === kind);
  }

  get firstLoss(): Fight | undefined {
    return this.of("stage").find(({ won }) => !won);
  }

  /** The most tries that one of the stages took. */
  mostTries(fights = this.of("stage")): number {
    return Math.max(...fights.map(({ player }) => player.entries + 1));
  }

  /** The longest wait for something new, up to a moment. */
  longestLullSec(untilSec: number): number {
    const moments = [...this.news.values()].filter((sec) => sec < untilSec);
    return Math.max(...moments.map((sec, index) => (moments[index + 1] ?? untilSec) - sec));
  }

  /** A row for each stretch of stages up to one of `marks`. Lengths and life are medians of its won stages. */
  table(marks: readonly number[]): string {
    const head = ["stage", "minute", "level", "power", "losses", "tries", "fight s", "boss s", "life %", "features"];
    const rows = marks.flatMap((mark, index) => {
      const fights = this.of("stage").filter(({ id }) => id <= mark && id > (marks[index - 1] ?? 0));
      const wins = fights.filter(({ won }) => won);
      const last = wins.at(-1);
      if (!last) return [];
      const ofWins = (value: (fight: Fight) => number) => median(wins.map(value)).toFixed(0);
      return [
        [
          last.id,
          minutes(last.endSec),
          last.player.lv,
          COMPACT.format(heroPower(last.player)),
          fights.length - wins.length,
          this.mostTries(fights),
          ofWins(({ startSec, endSec }) => endSec - startSec),
          ofWins(({ bossSec }) => bossSec),
          ofWins(({ lowestLife }) => 100 * lowestLife),
          last.player.features.length,
        ],
      ];
    });
    return [head, ...rows].map((row) => row.map((cell) => String(cell).padStart(9)).join("")).join("\n");
  }

  /** The side battles, and the news up to a moment. */
  summary(untilSec: number): string {
    const side = (["treasure", "abyss", "arena"] as const).map(
      (kind) => `${kind} ${this.of(kind).filter(({ won }) => won).length}/${this.of(kind).length}`,
    );
    const news = [...this.news].filter(([, sec]) => sec < untilSec);
    const listed = news.map(([thing, sec], at) => (sec === news[at - 1]?.[1] ? thing : `[${minutes(sec)}] ${thing}`));
    const loss = this.firstLoss ? `stage ${this.firstLoss.id}, minute ${minutes(this.firstLoss.endSec)}` : "none";
    return `First loss: ${loss}. Won: ${side.join(", ")}\nNew, by minute: ${listed.join(" ")}`;
  }
}
