import { allSent, litRedPoints, type Sent, takeChanges } from "./changes";
import type { Clock } from "./clock";
import { GUIDE_CHECK_DELAY_MS } from "./config";
import { isAnswered, type Message, message, type Request, type RequestName } from "./messages";
import type { Random } from "./random";
import { FEATURES, logIn, nextMoment, passTime } from "./rules";
import type { Transaction } from "./rules/Feature";
import { GuideGroup, hasBattleEnded, needsFirstGuide, triggerDueGuide } from "./rules/guide";
import { demand } from "./rules/Refusal";
import type { Store } from "./saves/Store";
import type { Player } from "./state";

type Handler = (tx: Transaction, request: object) => object | undefined;

const handlers = Object.assign({}, ...FEATURES.map((feature) => feature.requests)) as { [name: string]: Handler };

/** The request that ends a log-in; red points and the first guide follow its reply. */
const LAST_OF_LOG_IN: RequestName = "rune_info";

export interface Client {
  send(messages: readonly Message[]): void;
}

/** A player in the game, also while the connection is lost. */
interface Visit {
  client?: Client;
  /** Absent until the client has the player's first data: it would lose everything earlier. */
  sent?: Sent;
  guided: boolean;
  /** The tutorial's check after a battle came while the connection was lost. */
  missedGuideCheck?: boolean;
  alarm?: { readonly when: number; readonly cancel: () => void };
}

/** Runs each request and each timed event as one transaction, and sends the client the resulting changes. */
export class Game {
  /** Without it no tutorial group is triggered. */
  tutorial = true;
  private readonly visits = new Map<number, Visit>();

  constructor(
    private readonly store: Store,
    private readonly clock: Clock,
    private readonly random: Random,
  ) {}

  clientOf(role: number): Client | undefined {
    return this.visits.get(role)?.client;
  }

  /** Begins anew, after a log-in. */
  enter(role: number, client: Client): void {
    this.leave(role);
    this.visits.set(role, { client, guided: false });
    this.change(role, logIn);
  }

  /**
   * Goes on where the connection was lost. What the projections find goes out with the next answer.
   * @returns the pushes of what has become due meanwhile, such as a new week's record; they are to follow the reply
   */
  resume(role: number, client: Client): Message[] {
    const visit = this.visits.get(role) ?? { guided: false };
    this.visits.set(role, visit);
    visit.client = client;
    const { first, later } = this.transact(role, this.clock.now(), passTime);
    return [...first, ...later];
  }

  /** The client is gone; its player may resume later. */
  lose(role: number, client: Client): void {
    const visit = this.visits.get(role);
    if (visit?.client !== client) return;
    visit.client = undefined;
    visit.alarm?.cancel();
    visit.alarm = undefined;
  }

  leave(role: number): void {
    this.visits.get(role)?.alarm?.cancel();
    this.visits.delete(role);
  }

  leaveAll(): void {
    for (const role of [...this.visits.keys()]) this.leave(role);
  }

  /** Everything that one request brings, in its order; throws when it is refused. */
  answer(role: number, { name, record }: Request): Message[] {
    const handler = handlers[name];
    demand(handler);
    const now = this.clock.now();
    const { result, first, later } = this.transact(role, now, (tx) => handler(tx, record));
    const reply = result && isAnswered(name) ? [{ name, record: result }] : [];
    const hints = name === LAST_OF_LOG_IN ? this.hints(role, now) : [];
    return [...this.pushesFor(role, now, first, name), ...reply, ...later, ...hints];
  }

  /** Changes a player outside of a request, and pushes the changes to the client. */
  change<Result>(role: number, work: (tx: Transaction) => Result): Result {
    const now = this.clock.now();
    const { result, first, later } = this.transact(role, now, work);
    this.clientOf(role)?.send([...this.pushesFor(role, now, first), ...later]);
    return result;
  }

  /** Runs a transaction on a copy of the player, so that an error leaves the stored one untouched. */
  private transact<Result>(role: number, now: number, work: (tx: Transaction) => Result) {
    const before = this.store.get(role);
    const player: Player = { ...before };
    const visit = this.visits.get(role);
    const first: Message[] = [];
    const later: Message[] = [];
    const pushTo =
      (messages: Message[]): Transaction["push"] =>
      (name, record) => {
        if (visit?.sent) messages.push(message(name, record));
      };
    const result = work({ player, now, random: this.random, push: pushTo(first), afterReply: pushTo(later) });
    this.store.put(player);
    if (visit) this.setAlarm(role, visit);
    if (visit && hasBattleEnded(before, player)) this.checkGuideSoon(role, visit);
    return { result, first, later };
  }

  /** The pushes that precede the reply to `asked`. */
  private pushesFor(role: number, now: number, pushes: readonly Message[], asked?: RequestName): Message[] {
    const visit = this.visits.get(role);
    if (!visit?.client) return [];
    const player = this.store.get(role);
    if (!visit.sent) {
      if (asked === "player_info") visit.sent = allSent(player, now);
      return [];
    }
    const told = [asked, ...pushes.map(({ name }) => name)].filter((name) => name !== undefined) as RequestName[];
    return [...pushes, ...takeChanges(visit.sent, player, now, told)];
  }

  private hints(role: number, now: number): Message[] {
    const visit = this.visits.get(role)!;
    const player = this.store.get(role);
    const messages = [message("red_point_info", { list: litRedPoints(player, now) })];
    if (this.tutorial && !visit.guided && needsFirstGuide(player)) {
      messages.push(message("guide_trigger", { group: GuideGroup.FirstFight }));
    }
    visit.guided = true;
    if (visit.missedGuideCheck) this.checkGuideSoon(role, visit);
    return messages;
  }

  /** A group comes only once, so none is spent on a player who is away. One who resumes gets it then. */
  private checkGuideSoon(role: number, visit: Visit): void {
    if (!this.tutorial) return;
    visit.missedGuideCheck = false;
    this.clock.after(GUIDE_CHECK_DELAY_MS, () => {
      if (!visit.client) visit.missedGuideCheck = true;
      else if (this.visits.get(role) === visit) this.change(role, triggerDueGuide);
    });
  }

  private setAlarm(role: number, visit: Visit): void {
    const when = nextMoment(this.store.get(role));
    if (!visit.client || visit.alarm?.when === when) return;
    visit.alarm?.cancel();
    const cancel = this.clock.at(when, () => {
      visit.alarm = undefined;
      this.change(role, passTime);
    });
    visit.alarm = { when, cancel };
  }
}
