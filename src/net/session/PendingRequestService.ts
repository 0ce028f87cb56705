import { clock } from "#engine";
import { EventTrigger, GameEvent } from "#framework";
import type { ReconnectState } from "./ReconnectState";

/** How long a request counts as under way after it has left. */
export const REQUEST_TIMEOUT_MS = 10_000;

interface PendingRequest {
  readonly protoId: number;
  readonly record: object;
  /** Null while it waits for the connection: it can't time out before it has left. */
  sentAtMs: number | null;
}

/**
 * Knows which requests are under way, whichever screen has sent them: until their answer, their refusal or their
 * time-out. An answer has the id of its request and belongs to the oldest one with that id.
 */
export class PendingRequestService {
  private requests: PendingRequest[] = [];

  constructor() {
    EventTrigger.on("OnProtoMessage", this.onMessage, this);
    EventTrigger.on(GameEvent.ReconnectStateChange, this.onReconnectStateChange, this);
  }

  add(protoId: number, record: object, state: "sent" | "queued"): void {
    this.dropOverdue();
    this.requests.push({ protoId, record, sentAtMs: state === "sent" ? clock.now() : null });
  }

  remove(record: object): void {
    this.requests = this.requests.filter((request) => request.record !== record);
  }

  /** @param fields only a request with these values counts */
  has(protoId: number, fields: object): boolean {
    this.dropOverdue();
    const matches = (record: object) =>
      Object.entries(fields).every(([name, value]) => Reflect.get(record, name) === value);
    return this.requests.some((request) => request.protoId === protoId && matches(request.record));
  }

  /** The event bus ends the subscriptions with this call. */
  onDestroy(): void {}

  private onMessage(protoId: number): void {
    this.dropOverdue();
    const oldest = this.requests.findIndex((request) => request.protoId === protoId);
    if (oldest >= 0) this.requests.splice(oldest, 1);
  }

  /** The session sends its queue as soon as it has recovered. */
  private onReconnectStateChange({ isRecovering, canRetry }: ReconnectState): void {
    if (isRecovering || canRetry) return;
    for (const request of this.requests) request.sentAtMs ??= clock.now();
  }

  private dropOverdue(): void {
    this.requests = this.requests.filter((request) => !isOverdue(request));
  }
}

/** The time counts both ways: after the device's clock was set back, a request would else wait for it to catch up. */
const isOverdue = ({ sentAtMs }: PendingRequest): boolean =>
  sentAtMs !== null && Math.abs(clock.now() - sentAtMs) >= REQUEST_TIMEOUT_MS;
