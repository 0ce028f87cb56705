import type { TableName } from "#data/rows";
import { Long, longToNumber, type t_reward } from "#protocol";
import type { Clock } from "./clock";
import type { Game } from "./game";
import { idOf, message, nameOf, type ReplyName, type RequestName } from "./messages";
import type { Random } from "./random";
import { setStage } from "./rules/battle/stages";
import { grant, isMadeSingly, isReward } from "./rules/economy/rewards";
import type { Transaction } from "./rules/Feature";
import { LEVEL, SACRIFICE, setLevel } from "./rules/hero/growth";
import { Code } from "./rules/Refusal";
import { sendMail } from "./rules/social/mail";
import { checkUnlocks } from "./rules/unlocks";
import type { Store } from "./saves/Store";
import type { Sessions } from "./session";
import type { Player, Prize } from "./state";
import type { Switches } from "./switches";
import { rowOf } from "./tables";

/** Without an account an operation holds for all. */
interface Whose {
  account?: string;
}

interface Trouble extends Whose {
  /** The id of the request. */
  cmd: number;
  times?: number;
}

export interface Values {
  stage?: number;
  lv?: number;
  sacrifice_lv?: number;
  area?: number;
  place?: number;
  features?: number[];
  /** The carried skills, whatever the talents. */
  skills?: number[];
  ad_total_times?: number;
}

/** Times travel as seconds in 32 bits. */
const LAST_MOMENT = 2 ** 31 * 1000;
const MOST_PIECES = 500;
const HIGHEST_QUALITY = 15;

function check(condition: unknown, complaint: string): asserts condition {
  if (!condition) throw new Error(complaint);
}

/** Amounts and levels travel in 32 bits. */
const isCount = (value: unknown): value is number =>
  Number.isInteger(value) && (value as number) > 0 && (value as number) < 2 ** 31;

function checkPrizes(prizes: unknown): asserts prizes is Prize[] {
  check(Array.isArray(prizes), "rewards is a list of [id, amount, quality, level]");
  for (const [id, amount, quality = 1, lv = 1] of prizes) {
    check(isCount(id) && isReward(id), `there is no reward ${id}`);
    check(isCount(amount), `${amount} is no amount`);
    check(!isMadeSingly(id) || amount <= MOST_PIECES, `that is more than ${MOST_PIECES} pieces`);
    check(isCount(quality) && quality <= HIGHEST_QUALITY && isCount(lv), "quality or level is out of range");
  }
}

const MAY_BE_0 = new Set(["place", "ad_total_times"]);

const SETTERS: {
  readonly [Name in keyof Required<Values>]: (tx: Transaction, value: NonNullable<Values[Name]>) => void;
} = {
  stage(tx, stage) {
    setStage(tx.player, stage);
    checkUnlocks(tx);
    tx.push("pass_stage_id", { stage_id: stage });
  },
  lv(tx, lv) {
    setLevel(tx.player, LEVEL, lv);
    tx.push("player_lv_up", { lv });
  },
  sacrifice_lv(tx, sacrifice_lv) {
    setLevel(tx.player, SACRIFICE, sacrifice_lv);
    tx.push("player_sacrifice_up", { sacrifice_lv });
  },
  skills({ player }, skills) {
    player.skills = [...new Set(skills)];
  },
  area({ player }, area) {
    check(rowOf("base_arena_area", area), `there is no area ${area}`);
    player.arena = { ...player.arena, area, robots: [] };
  },
  place({ player }, place) {
    player.arena = { ...player.arena, place };
  },
  features({ player }, features) {
    player.features = [...new Set(features)].sort((a, b) => a - b);
  },
  ad_total_times({ player }, times) {
    player.advertTotal = times;
  },
};

/** Plain values for a test: 64-bit integers as numbers. */
const plain = (value: unknown): unknown =>
  JSON.parse(JSON.stringify(value, (_key, held) => (Long.isLong(held) ? longToNumber(held) : held)));

/** What a test can do to the server while it runs. */
export class Control {
  constructor(
    private readonly store: Store,
    private readonly game: Game,
    private readonly serverClock: Clock,
    private readonly random: Random,
    private readonly sessions: Sessions,
    private readonly switches: Switches,
  ) {}

  /** Closes the socket without a message, and refuses the next connections. */
  drop({ account, refuse = 0 }: Whose & { refuse?: number } = {}): void {
    this.switches.refuse = refuse;
    for (const connection of this.sessions.of(account)) connection.drop();
  }

  /** Holds the next answers; later ones wait behind them. */
  delay({ ms, ...trouble }: Trouble & { ms: number }): void {
    check(isCount(ms), "ms is a number of milliseconds");
    this.order(trouble, { delay: ms });
  }

  /** Holds every answer from now on, as a slow network does; 0 ends that. */
  lag({ ms }: { ms: number }): void {
    check(ms === 0 || isCount(ms), "ms is a number of milliseconds");
    this.switches.lag = ms;
  }

  /** Takes no notice of the next requests. */
  mute(trouble: Trouble): void {
    this.order(trouble, { silent: true });
  }

  /** Refuses the next requests. */
  error({ code, ...trouble }: Trouble & { code: number }): void {
    check(isCount(code), "code is a number above 0");
    this.order(trouble, { error: code });
  }

  /** Forgets the resume token. */
  token({ account }: Whose = {}): void {
    for (const role of this.roles(account)) this.store.put({ ...this.store.get(role), tokens: [] });
  }

  kick({ account, code = Code.LoggedInElsewhere }: Whose & { code?: number } = {}): void {
    for (const role of this.roles(account)) this.sessions.kick(role, code);
  }

  maintenance({ on }: { on: boolean }): void {
    this.switches.maintenance = on;
  }

  /** Moves the clock by or to so many milliseconds; what became due happens at once. */
  clock({ add = 0, at }: { add?: number; at?: number }): number {
    const time = at ?? this.serverClock.now() + add;
    check(time >= 0 && time < LAST_MOMENT, "add and at are milliseconds, up to the year 2038");
    this.serverClock.moveTo(time);
    return this.serverClock.now();
  }

  /** Makes random numbers repeatable. */
  seed({ value }: { value: number }): void {
    this.random.seed(value);
  }

  give({ account, rewards }: Whose & { rewards: readonly Prize[] }): t_reward[] {
    checkPrizes(rewards);
    return this.roles(account).flatMap((role) => this.game.change(role, (tx) => grant(tx, rewards)));
  }

  /** Puts values into the player's record, in the order in which they are given. */
  set({ account, values }: Whose & { values: Values }): void {
    for (const [name, value] of Object.entries(values)) {
      check(Object.hasOwn(SETTERS, name), `there is no value ${name}`);
      const isRight = LISTS[name]
        ? isListOf(LISTS[name], value)
        : isLevel(value) || (value === 0 && MAY_BE_0.has(name));
      check(isRight, `${name} can't be ${value}`);
    }
    for (const role of this.roles(account)) {
      this.game.change(role, (tx) => {
        for (const [name, value] of Object.entries(values)) SETTERS[name as keyof Values](tx, value as never);
      });
    }
  }

  mail({ account, title, content, rewards = [] }: Whose & { title: string; content: string; rewards?: Prize[] }): void {
    checkPrizes(rewards);
    const letter = { title: String(title), content: String(content), reward: rewards };
    for (const role of this.roles(account)) {
      this.game.change(role, ({ player, now }) => sendMail(player, now, letter));
    }
  }

  /** Whether the server triggers the tutorial's groups by itself. */
  tutorial({ on }: { on: boolean }): void {
    this.game.tutorial = on;
  }

  /** Starts a group of the tutorial. */
  guide({ account, group }: Whose & { group: number }): void {
    for (const role of this.roles(account)) this.game.clientOf(role)?.send([message("guide_trigger", { group })]);
  }

  /** Sends any record as it stands. */
  push({ account, cmd, record = {} }: Whose & { cmd: number; record?: object }): void {
    const name = nameOf(cmd);
    check(name, `there is no message ${cmd}`);
    for (const role of this.roles(account)) {
      this.game.clientOf(role)?.send([{ name: name as ReplyName, record }]);
    }
  }

  /** The player's record as the server holds it; without an account those of all players. */
  player({ account }: Whose = {}): Player | Player[] {
    const players = this.roles(account).map((role) => this.store.get(role));
    return account === undefined ? players : players[0];
  }

  /** The requests that came since the last call, decoded. */
  requests({ account }: Whose = {}): { cmd: number; name: string; record: unknown }[] {
    return this.switches
      .takeRequests(account)
      .map(({ name, record }) => ({ cmd: idOf(name), name, record: plain(record) }));
  }

  /** Forgets all players and switches. */
  reset(): void {
    for (const connection of this.sessions.of()) connection.drop();
    this.game.leaveAll();
    this.store.clear();
    this.switches.reset();
    this.serverClock.reset();
  }

  private roles(account?: string): number[] {
    if (account === undefined) return this.store.allRoles();
    const role = this.store.roleOf(account);
    check(role !== undefined, "this account has no player");
    return [role];
  }

  private order({ cmd, times = 1, account }: Trouble, does: { silent?: true; error?: number; delay?: number }): void {
    const name = nameOf(cmd);
    check(name, `there is no message ${cmd}`);
    check(isCount(times), "times is a number above 0");
    this.switches.order({ name: name as RequestName, times, account, does });
  }
}

/** Levels and stages end there. */
const isLevel = (value: unknown): boolean => isCount(value) && value <= 100_000;

/** The values that are lists, with the table of their ids. */
const LISTS: Readonly<Record<string, TableName>> = { features: "base_func_open", skills: "base_skill" };

const isListOf = (table: TableName, value: unknown): boolean =>
  Array.isArray(value) && value.every((id) => isCount(id) && rowOf(table, id) !== undefined);

const OPERATIONS = [
  "drop",
  "delay",
  "lag",
  "mute",
  "error",
  "token",
  "kick",
  "maintenance",
  "clock",
  "seed",
  "give",
  "set",
  "mail",
  "tutorial",
  "guide",
  "push",
  "player",
  "requests",
  "reset",
] as const satisfies readonly (keyof Control)[];

/** An operation as it comes over HTTP: {`op`, its fields}. */
export function operate(control: Control, order: unknown): { ok: boolean; result?: unknown; error?: string } {
  const { op, ...fields } = Object(order) as { op?: string };
  const operation = OPERATIONS.find((name) => name === op);
  if (!operation) return { ok: false, error: `there is no operation ${JSON.stringify(op)}` };
  try {
    const run = control[operation] as (fields: object) => unknown;
    return { ok: true, result: plain(run.call(control, fields) ?? null) };
  } catch (error) {
    return { ok: false, error: (error as Error).message };
  }
}

/** What the console of a development build can ask for, always for the player who asks. */
const COMMANDS: { readonly [code: string]: (control: Control, account: string, args: string[]) => unknown } = {
  give: (control, account, args) => control.give({ account, rewards: [args.map(Number) as unknown as Prize] }),
  set: (control, account, [name, ...args]) =>
    control.set({ account, values: { [name]: LISTS[name] ? args.map(Number) : Number(args[0]) } }),
  mail: (control, account, [title, content = "", ...prize]) =>
    control.mail({ account, title, content, rewards: prize.length > 0 ? [prize.map(Number) as unknown as Prize] : [] }),
  guide: (control, account, [group]) => control.guide({ account, group: Number(group) }),
  clock: (control, _account, [add]) => control.clock({ add: Number(add) }),
};

/** @returns what to answer to the console */
export function command(control: Control, account: string, code: string, args: string[]): string {
  if (!Object.hasOwn(COMMANDS, code)) return `there is no command ${code}`;
  try {
    return JSON.stringify(plain(COMMANDS[code](control, account, args) ?? "done"));
  } catch (error) {
    return (error as Error).message;
  }
}
