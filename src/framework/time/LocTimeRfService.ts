import { Context } from "../Context";
import { RefreshTimes } from "../ports";
import { DateUtil } from "./DateUtil";

export enum TimeRfType {
  Once = 0,
  Day = 1,
  Week = 2,
}

export interface ITimeRegType {
  /** Under this name the next time is remembered. */
  readonly key: string;
  readonly type: TimeRfType;
  /** Seconds after midnight, ascending; or weekdays from 0 for Sunday; or the one instant. */
  readonly times: number[];
}

export const TimeRegType = {
  DailySignIn: { key: "dailySignInRf", type: TimeRfType.Day, times: [0, 43200, 68400] },
  WeekShopState: { key: "weekShopStateRf", type: TimeRfType.Week, times: [1] },
} satisfies Record<string, ITimeRegType>;

interface Entry {
  regType: ITimeRegType;
  handler: () => void;
  /** 0 and absent both mean due. */
  nextRfTime: number | undefined;
}

/** Calls back when a refresh time arrives on the server's clock. */
export class LocTimeRfService {
  private refreshHandlers: Entry[] = [];

  /** For daily and weekly times. A remembered time that has passed meanwhile is due at once. */
  register(regType: ITimeRegType, handler: () => void): void {
    if (regType.type === TimeRfType.Once) return;
    const times = Context.getService(RefreshTimes);
    let nextRfTime = times?.getNextLocTimeRfRecord(regType.key) ?? undefined;
    const fresh = nextTime(regType);
    if (nextRfTime !== undefined && (nextRfTime === 0 || fresh < nextRfTime)) {
      nextRfTime = fresh;
      times?.setNextLocTimeRfRecord(regType.key, fresh);
    }
    this.refreshHandlers.push({ regType, handler, nextRfTime });
  }

  registerOnce(key: string, time: number, handler: () => void): void {
    const regType = { key, type: TimeRfType.Once, times: [time] };
    this.refreshHandlers.push({ regType, handler, nextRfTime: time });
  }

  /** Once a frame. However many times an entry has missed, it fires once. */
  tick(): void {
    const now = DateUtil.now();
    // What a handler registers waits for the next tick.
    const entries = this.refreshHandlers;
    const count = entries.length;
    for (let i = 0; i < count; i++) {
      const entry = entries[i]!;
      if (entry.nextRfTime && entry.nextRfTime > now) continue;
      if (entry.regType.type === TimeRfType.Once) this.fireOnce(entry);
      else this.fire(entry);
    }
  }

  /** 0 when nothing is registered under `key`. */
  getRefreshTime(key: string): number {
    return this.refreshHandlers.find((entry) => entry.regType.key === key)?.nextRfTime ?? 0;
  }

  private fireOnce(entry: Entry): void {
    entry.nextRfTime = 0;
    entry.handler();
    this.refreshHandlers = this.refreshHandlers.filter((held) => held !== entry);
  }

  private fire(entry: Entry): void {
    const next = nextTime(entry.regType);
    entry.nextRfTime = next;
    entry.handler();
    Context.getService(RefreshTimes)?.setNextLocTimeRfRecord(entry.regType.key, next);
  }
}

function nextTime({ type, times }: ITimeRegType): number {
  return type === TimeRfType.Day ? DateUtil.getNextRefreshDayTime(times) : DateUtil.getNextRefreshWeekTime(times);
}
