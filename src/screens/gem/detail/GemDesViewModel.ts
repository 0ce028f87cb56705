import { BindModel, ViewModelBase } from "#framework";
import type { GemItemData } from "../GemItemData";
import { GemDesModel } from "./GemDesModel";

export interface GemDesParam {
  data?: GemItemData;
  /** The page that opened the popup. */
  source?: "compose" | "inlay";
  onCompose?(data: GemItemData): void;
  /** The target part, under either name; default: that of `data`. */
  pos_type?: number;
  posType?: number;
  /** The target socket; default: that of `data`, else the first empty one. */
  index?: number;
}

export type GemAction = "compose" | "inlay" | "takeOff";

/** Decides the one action that fits the gem and the opener, and carries it out. */
@BindModel(GemDesModel)
export class GemDesViewModel extends ViewModelBase<GemDesModel> {
  param: GemDesParam = {};

  readonly describe = (baseId: number) => this.model.describe(baseId);

  get action(): GemAction | null {
    const { data, source } = this.param;
    const { part, socket } = this.target;
    if (!data) return null;
    if (data.isEquip) return part !== undefined && socket !== undefined ? "takeOff" : null;
    if (source === "inlay") return part !== undefined ? "inlay" : null;
    return source ?? null;
  }

  compose(): void {
    const { data, onCompose } = this.param;
    if (data) onCompose?.(data);
  }

  /** False, and silent, when there is no socket for the gem. */
  inlayGem(): boolean {
    const { part, socket } = this.target;
    const gem = this.param.data?.base_id;
    if (part === undefined || !gem) return false;
    const index = socket ?? this.model.getFirstEmptyInlayIndex(part);
    if (index !== undefined) this.model.sendInlayGem(part, index, gem);
    return index !== undefined;
  }

  takeOffGem(): void {
    const { part, socket } = this.target;
    if (part !== undefined && socket !== undefined) this.model.sendTakeOffGem(part, socket);
  }

  private get target(): { part?: number; socket?: number } {
    const { pos_type, posType, index, data } = this.param;
    return { part: pos_type ?? posType ?? data?.pos_type, socket: index ?? data?.index };
  }
}
