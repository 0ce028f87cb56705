import { isValid } from "#engine";
import { EventTrigger } from "../events/EventTrigger";
import type { RedDot } from "./RedDot";
import { RedDotType } from "./RedDotType";

type RedDotHandler = () => boolean | Promise<boolean>;

/** Knows which ids are lit and keeps the badges on the screen up to date. Nothing rolls up from one id to another. */
export class RedDotService {
  private readonly redDotTypeDirtyMap = new Map<number, boolean>();
  /** Badges on the screen, in order of their showing. */
  private redDotList: RedDot[] = [];
  private readonly dirtyRedDotTypeList = new Set<number>();
  private readonly redDotTypeHandlerMap = new Map<number, RedDotHandler>();

  constructor() {
    EventTrigger.on("RedDotRefresh", this.onRefresh, this);
  }

  onDestroy(): void {
    EventTrigger.off("RedDotRefresh", this.onRefresh, this);
  }

  setRedDotState(type: number, isLit: boolean): void {
    this.redDotTypeDirtyMap.set(type, isLit);
    this.refreshRedDotTypes([type]);
  }

  /** Hidden badges are left out: they catch up when they are shown. */
  refreshRedDotTypes(types: readonly number[]): void {
    for (const badge of [...this.redDotList]) {
      if (isValid(badge) && badge.node.shown && badge.types.some((type) => types.includes(type))) badge.refresh();
    }
  }

  /** Is any of these lit? */
  redDotState(types: readonly number[]): boolean {
    return types.some((type) => this.redDotTypeDirtyMap.get(type) === true);
  }

  on(badge: RedDot): void {
    this.redDotList.push(badge);
    badge.refresh();
    this.onRefresh(badge.types);
  }

  off(badge: RedDot): void {
    this.redDotList = this.redDotList.filter((held) => held !== badge);
  }

  register(type: number, handler: RedDotHandler): void {
    this.redDotTypeHandlerMap.set(type, handler);
  }

  /** Runs the handler of the id that has waited longest. */
  async tick(): Promise<void> {
    const [type] = this.dirtyRedDotTypeList;
    if (type === undefined) return;
    this.dirtyRedDotTypeList.delete(type);
    if (RedDotType[type] === undefined) return;
    const handler = this.redDotTypeHandlerMap.get(type);
    if (!handler) {
      console.warn(`[RedDotService] No handler registered for RedDotType ${type}`);
      return;
    }
    this.setRedDotState(type, await handler());
  }

  onRefresh(types: readonly number[]): void {
    for (const type of types) this.dirtyRedDotTypeList.add(type);
  }
}
