import type { Request, RequestName } from "./messages";

const REMEMBERED = 10_000;

interface Fault {
  readonly name: RequestName;
  readonly account?: string;
  readonly does: { readonly silent?: true; readonly error?: number; readonly delay?: number };
  times: number;
}

/** The faults that a test has ordered, and the requests that came. */
export class Switches {
  maintenance = false;
  /** How many of the next connections are refused. */
  refuse = 0;
  /** Milliseconds by which every answer is late. */
  lag = 0;
  private faults: Fault[] = [];
  private requests: { readonly account?: string; readonly request: Request }[] = [];

  /** @param recording requests are kept from the start; otherwise from the first `takeRequests` on */
  constructor(private recording: boolean) {}

  refusesConnection(): boolean {
    return this.refuse > 0 && this.refuse-- > 0;
  }

  order(fault: Fault): void {
    this.faults.push(fault);
  }

  /** What happens to this request; each fault counts it once. */
  next({ name }: Request, account?: string): Fault["does"] {
    const hits = this.faults.filter(
      (fault) => fault.name === name && (fault.account === undefined || fault.account === account),
    );
    for (const fault of hits) fault.times--;
    this.faults = this.faults.filter((fault) => fault.times > 0);
    return Object.assign({ delay: this.lag }, ...hits.map((fault) => fault.does));
  }

  note(request: Request, account?: string): void {
    if (!this.recording) return;
    this.requests.push({ account, request });
    if (this.requests.length > REMEMBERED) this.requests.shift();
  }

  /** The requests of an account, or all, since the last time. */
  takeRequests(account?: string): Request[] {
    this.recording = true;
    const wanted = (entry: { account?: string }) => account === undefined || entry.account === account;
    const taken = this.requests.filter(wanted);
    this.requests = this.requests.filter((entry) => !wanted(entry));
    return taken.map(({ request }) => request);
  }

  reset(): void {
    this.maintenance = false;
    this.refuse = 0;
    this.lag = 0;
    this.faults = [];
    this.requests = [];
  }
}
