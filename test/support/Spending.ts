import { expect, vi } from "vitest";
import { ECSManager } from "#battle/driver";
import { clock } from "#engine";
import { EventTrigger } from "#framework";
import { SdkRewardAdGuard } from "#platform";
import { nameOf, type Request, type RequestName } from "#server/messages";
import { Switches } from "#server/switches";

/** The client may give a request up after 10 s, and the server hears it up to a second after it was sent. */
const GIVEN_UP_MS = 9000;

const ENTRIES: readonly RequestName[] = ["enter_scene", "dungeon_enter", "arena_challenge"];

interface Heard {
  name: RequestName;
  /** The name with the record. */
  text: string;
  atMs: number;
}

/**
 * Watches the line for what costs the player something in vain: an entry that replaces another battle on the server,
 * and an advert or a ticket for a request that is under way already.
 */
export class Spending {
  private readonly faults: string[] = [];
  private unanswered: Heard[] = [];
  /** What was under way when the advert began that has just been paid. The next request claims its reward. */
  private beforeAdvert: readonly Heard[] = [];

  constructor() {
    vi.spyOn(Switches.prototype, "note").mockImplementation((request) => this.onRequest(request));
    EventTrigger.on("OnProtoMessage", this.onAnswer, this);
    const { show } = SdkRewardAdGuard;
    vi.spyOn(SdkRewardAdGuard, "show").mockImplementation(async (...args) => {
      const underWay = this.underWay;
      const isPaid = await show(...args);
      if (isPaid) this.beforeAdvert = underWay;
      return isPaid;
    });
  }

  check(): void {
    expect(this.faults, "what was spent in vain").toEqual([]);
  }

  /** The event bus asks this of a listener. */
  destroy(): void {}

  private get underWay(): Heard[] {
    return this.unanswered.filter(({ atMs }) => clock.now() - atMs < GIVEN_UP_MS);
  }

  private onRequest({ name, record }: Request): void {
    if (name === "heartbeat") return;
    const text = `${name} ${JSON.stringify(record)}`;
    const underWay = name === "start_game" ? [] : this.underWay;
    if (ENTRIES.includes(name)) {
      const replaced = ECSManager.instance?.battleKind ?? underWay.find((other) => ENTRIES.includes(other.name))?.name;
      if (replaced) this.faults.push(`${name} replaces ${replaced}`);
    }
    const paidTwice = name === "use_item" ? underWay : this.beforeAdvert;
    if (paidTwice.some((other) => other.text === text)) this.faults.push(`${text} is paid for while it is under way`);
    this.beforeAdvert = [];
    this.unanswered = [...underWay, { name, text, atMs: clock.now() }];
  }

  private onAnswer(id: number): void {
    const oldest = this.unanswered.findIndex(({ name }) => name === nameOf(id));
    if (oldest >= 0) this.unanswered.splice(oldest, 1);
  }
}
