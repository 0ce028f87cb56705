import { type GameNode, isValid } from "#engine";
import { Context, logger, toast } from "#framework";
import { UICommonService } from "../items/UICommonService";
import { PlayerPrefService } from "../player/PlayerPrefService";
import type { FuncOpenRow } from "../rows";
import { TableReaderService } from "../tables/TableReaderService";
import { FuncOpenStatus } from "./FuncOpenId";

const log = logger("FuncOpenService");

const DEFAULT_TIP = "功能未开启";

/** The button or tab of a feature. */
export interface FuncOpenEntry {
  node: GameNode | null;
  funcId: number;
}

/** Says which features are open, shows their entries accordingly and refuses taps on closed ones. */
export class FuncOpenService {
  /** Null where there is no row; a failed read is not tried again. */
  private readonly cfgCache = new Map<number, FuncOpenRow | null>();

  isOpen(funcId: number | undefined): boolean {
    if (!funcId) return true;
    return Context.getService(PlayerPrefService)?.playerModel?.funcOpenList.includes(funcId) ?? false;
  }

  /** Entries of open features are set before this returns. */
  async refreshNodeList(entries: FuncOpenEntry[]): Promise<void> {
    await Promise.all(entries.map(({ node, funcId }) => this.applyNodeState(node, funcId)));
  }

  async applyNodeState(node: GameNode | null, funcId: number): Promise<void> {
    if (!isValid(node) || !funcId) return;
    if (this.isOpen(funcId)) {
      show(node, FuncOpenStatus.None);
      return;
    }
    const row = await this.getCfg(funcId);
    if (!isValid(node)) return;
    // The feature may have opened while its row was read.
    show(node, this.isOpen(funcId) ? FuncOpenStatus.None : (row?.status ?? FuncOpenStatus.Grey));
  }

  /** True when open; otherwise the player is told how to open it. */
  async checkOpenOrToast(funcId: number): Promise<boolean> {
    if (this.isOpen(funcId)) return true;
    await this.showNotOpenTip(funcId);
    return false;
  }

  async showNotOpenTip(funcId: number): Promise<void> {
    const row = await this.getCfg(funcId);
    toast(row?.tip || DEFAULT_TIP);
  }

  async getCfg(funcId: number): Promise<FuncOpenRow | null> {
    const known = this.cfgCache.get(funcId);
    if (known !== undefined) return known;
    let row: FuncOpenRow | null = null;
    try {
      row = (await Context.getService(TableReaderService)?.readOne("base_func_open", "id", funcId)) ?? null;
    } catch (error) {
      log.warn(`读取功能开启配置失败: id=${funcId}`, error);
    }
    this.cfgCache.set(funcId, row);
    return row;
  }

  setNodeGrey(node: GameNode | null, funcId: number): void {
    if (isValid(node) && funcId) setGrey(node, !this.isOpen(funcId));
  }
}

function show(node: GameNode, status: number): void {
  node.active = status !== FuncOpenStatus.Hide;
  setGrey(node, status !== FuncOpenStatus.Hide && status !== FuncOpenStatus.None);
}

function setGrey(node: GameNode, grey: boolean): void {
  Context.getService(UICommonService)?.setGrey(node, grey);
}
