/*
 * Takes each socket from its first request to its close. `receive` works out the account, lets the
 * switches alter the outcome, and sends what `answer` gives. `answer` serves log-in requests from
 * the `logIn` table, which sets the account and role on the connection, and passes the rest on
 * only when both are set. A client logs in, lists or creates its player and starts the game, or
 * goes straight to `reconnect` with a token from an earlier start or resume. The store holds only
 * digests of those tokens.
 */
import { createHash, randomBytes } from "node:crypto";
import type { WebSocket } from "ws";
import { longToNumber, numberToLong } from "#protocol";
import type { Clock } from "./clock";
import { KICK_DELAY_MS } from "./config";
import { Connection } from "./connection";
import type { Game } from "./game";
import { ConstId } from "./ids";
import {
  isAnswered,
  type Message,
  message,
  type ReplyName,
  type ReplyOf,
  type Request,
  type RequestName,
  type RequestOf,
} from "./messages";
import { newPlayer, welcome } from "./rules/newRole";
import { Code, demand, Refusal } from "./rules/Refusal";
import type { Store } from "./saves/Store";
import type { Player } from "./state";
import type { Switches } from "./switches";
import { constant, rowOf } from "./tables";

/** What the client calls every role that it makes by itself. */
const NO_NAME = "22";
/**
 * Besides control characters this matches invisible format characters, such as zero-width spaces,
 * and line and paragraph separators.
 */
const CONTROL_CHARACTERS = /[\p{Cc}\p{Cf}\p{Zl}\p{Zp}]/gu;

type LogInName = "user_login" | "player_list" | "create_player" | "start_game" | "heartbeat" | "reconnect";
/**
 * Ties each handler to the request and reply of its name. What a handler pushes to `afterReply` is
 * sent behind its reply, in the same batch.
 */
type LogIn = {
  readonly [Name in LogInName]: (
    connection: Connection,
    request: RequestOf<Name>,
    afterReply: Message[],
  ) => ReplyOf<Name>;
};

/** Gives the account that a platform's credentials prove, or nothing when they prove none. */
export type CredentialCheck = (request: RequestOf<"user_login">) => string | undefined;

const DEV_CHANNEL = 1;

/**
 * A token can't be read back from its digest, so a shown token is hashed and the digests are
 * compared.
 */
const digestOf = (token: string): string => createHash("sha256").update(token).digest("hex");
const briefOf = ({ id, name, hero }: Player) => ({ id: numberToLong(id), name, cli_pos: 0, base_hero_id: hero });

/** All connections, from the log-in over lost sockets to the kick. */
export class Sessions {
  private readonly connections = new Set<Connection>();

  constructor(
    private readonly store: Store,
    private readonly game: Game,
    private readonly clock: Clock,
    private readonly switches: Switches,
    /** Runs a command of the development console, where there is one. */
    private readonly command?: (account: string, code: string, args: string[]) => string,
    private readonly checkCredentials?: CredentialCheck,
  ) {}

  accept(socket: WebSocket): void {
    // The callbacks refer to the constant that is still being assigned, so the constructor itself
    // must not call them: that would throw a ReferenceError.
    const connection: Connection = new Connection(
      socket,
      this.clock,
      (request) => this.receive(connection, request),
      () => {
        this.connections.delete(connection);
        // After `kick` or `leave` the role is already cleared, so the game isn't told twice.
        if (connection.role !== undefined) this.game.lose(connection.role, connection);
      },
    );
    this.connections.add(connection);
  }

  /** The connections of an account, or all of them. */
  of(account?: string): Connection[] {
    return [...this.connections].filter((connection) => account === undefined || connection.account === account);
  }

  /** Says why, then closes; the session can't be resumed. */
  kick(role: number, code: number): void {
    // Emptied even when nobody is connected: without digests every `reconnect` for this role
    // fails.
    this.store.put({ ...this.store.get(role), tokens: [] });
    const connection = this.of().find((other) => other.role === role);
    this.game.leave(role);
    if (!connection) return;
    // The socket stays open for a while, so role and account go now: until a new log-in, requests
    // that need them are refused.
    connection.role = undefined;
    connection.account = undefined;
    connection.send([{ name: "kick_player", record: {}, error: code }]);
    this.clock.after(KICK_DELAY_MS, () => connection.close());
  }

  private receive(connection: Connection, request: Request): void {
    // Found before `answer` runs, because a first log-in has no account on the connection yet.
    const account = this.accountOf(connection, request);
    this.switches.note(request, account);
    const { silent, error, delay } = this.switches.next(request, account);
    if (silent) return;
    // An ordered error skips `answer`, so the request changes nothing. A delay holds back only the
    // sending; the work is done at once.
    const messages = error === undefined ? this.answer(connection, request) : refusal(request.name, error);
    connection.send(messages, delay);
  }

  /** Whose request it is; a log-in or resume names the account itself. */
  private accountOf({ account }: Connection, { name, record }: Request): string | undefined {
    if (name === "user_login") return this.accountIn(record);
    if (name !== "reconnect") return account;
    const role = longToNumber((record as RequestOf<"reconnect">).player_id);
    // This account only serves the switches; the token is checked later, in the `reconnect`
    // handler.
    return this.store.has(role) ? this.store.get(role).account : undefined;
  }

  private accountIn(request: RequestOf<"user_login">): string | undefined {
    // Without a credential check this gives undefined, and the log-in is answered with `ret: 0`.
    if (request.channel_id !== DEV_CHANNEL) return this.checkCredentials?.(request);
    return request.app_id === "dev" ? request.dev?.account?.trim() : undefined;
  }

  private answer(connection: Connection, request: Request): Message[] {
    const { name, record } = request;
    try {
      if (Object.hasOwn(this.logIn, name)) {
        // The cast is needed because the compiler can't tie a name known only at run time to the
        // matching record type.
        const handler = this.logIn[name as LogInName] as (
          from: Connection,
          request: object,
          later: Message[],
        ) => object;
        const afterReply: Message[] = [];
        const reply = handler(connection, record, afterReply);
        return [{ name: name as ReplyName, record: reply }, ...afterReply];
      }
      const { role, account } = connection;
      demand(role !== undefined && account !== undefined, Code.NotResumed);
      if (name !== "gm_code") return this.game.answer(role, request);
      demand(this.command);
      const { code = "", arg_list = [] } = record as RequestOf<"gm_code">;
      return [message("gm_code", { text: this.command(account, code, arg_list) })];
    } catch (error) {
      // A `Refusal` is an expected outcome and isn't logged. Any other error is logged and reaches
      // the client as `NotAllowed`.
      if (!(error instanceof Refusal)) console.error(`[server] ${name} failed:`, error);
      return refusal(name, error instanceof Refusal ? error.code : Code.NotAllowed);
    }
  }

  private readonly logIn: LogIn = {
    user_login: (connection, request) => {
      const account = this.accountIn(request);
      // Also catches a blank name, which trims to an empty string. A failed log-in returns before
      // `leave`, so an earlier one stays in force.
      if (!account) return { ret: 0 };
      this.leave(connection);
      connection.account = account;
      return { ret: 1 };
    },

    player_list: ({ account }) => {
      const role = this.roleOf(account);
      return { list: role === undefined ? [] : [briefOf(this.store.get(role))] };
    },

    create_player: ({ account }, { name = "", base_hero_id = 0 }) => {
      // A repeated request gets the existing role, and its name and hero are ignored. `roleOf` has
      // already refused a missing account.
      const role = this.roleOf(account) ?? this.create(account!, name, base_hero_id);
      return { player: briefOf(this.store.get(role)) };
    },

    start_game: (connection, { player_id }) => {
      const role = this.roleOf(connection.account);
      demand(role !== undefined && role === longToNumber(player_id));
      // Must come before the role is set and the token made: `kick` finds its connection by role
      // and empties the token list. Starting again on the same connection kicks nobody.
      if (connection.role !== role && this.game.clientOf(role)) this.kick(role, Code.LoggedInElsewhere);
      connection.role = role;
      this.game.enter(role, connection);
      return { ret: 1, reconnect_token: this.newToken(role) };
    },

    heartbeat: () => ({ timestamp_ms: numberToLong(this.clock.now()) }),

    reconnect: (connection, { player_id, reconnect_token = "" }, afterReply) => {
      const role = longToNumber(player_id);
      const shown = digestOf(reconnect_token);
      demand(this.store.has(role) && this.store.get(role).tokens.includes(shown), Code.NotResumed);
      if (connection.role !== role) this.leave(connection);
      // Older sockets of the role are logged out before closing, so their close can't report the
      // role lost after it has resumed here.
      for (const older of this.of().filter((other) => other.role === role && other !== connection)) {
        this.leave(older);
        older.close();
      }
      connection.account = this.store.get(role).account;
      connection.role = role;
      afterReply.push(...this.game.resume(role, connection));
      // This reply may be lost too: then the client comes again with the token that it has.
      return { ret: 1, reconnect_token: this.newToken(role, shown) };
    },
  };

  private roleOf(account: string | undefined): number | undefined {
    demand(account !== undefined, Code.NotResumed);
    return this.store.roleOf(account);
  }

  private create(account: string, wish: string, hero: number): number {
    // Checked first, so an unknown hero uses up no role id.
    demand(rowOf("base_hero", hero));
    const id = this.store.takeRoleId();
    // Stripping comes before trimming and comparing, so "22" with a zero-width space in front
    // still counts as no name.
    const wished = wish.replace(CONTROL_CHARACTERS, "").trim();
    const isNamed = wished !== "" && wished !== NO_NAME;
    // Spreading cuts by code points and never splits a surrogate pair: with a limit of 2, "a😀b"
    // becomes "a😀".
    const name = isNamed ? [...wished].slice(0, constant(ConstId.NameLength)).join("") : `玩家${id}`;
    const player = newPlayer({ id, account, name, hero, created: this.clock.now() });
    welcome(player);
    this.store.put(player);
    return id;
  }

  /** @param older digests of tokens that stay good beside the new one */
  private newToken(role: number, ...older: string[]): string {
    const token = randomBytes(16).toString("hex");
    // Replaces the whole list. A client resuming with A leaves B and A valid; if B got lost, A
    // works again and leaves C and A. Coming with B instead leaves C and B, and A is dead.
    this.store.put({ ...this.store.get(role), tokens: [digestOf(token), ...older] });
    return token;
  }

  /** Logs the connection out: it no longer belongs to an account or a hero. */
  private leave(connection: Connection): void {
    // Has to run while the role is still known.
    if (connection.role !== undefined) this.game.lose(connection.role, connection);
    connection.role = undefined;
    connection.account = undefined;
  }
}

/**
 * A request that has no reply gets an empty list, so its failure stays unseen by the client.
 */
const refusal = (name: RequestName, error: number): Message[] => (isAnswered(name) ? [{ name, error }] : []);
