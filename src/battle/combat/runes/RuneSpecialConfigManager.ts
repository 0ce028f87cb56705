import { TableReaderService } from "#data";
import { Context, logger } from "#framework";
import type { RuneSpecialEffect } from "./RuneSpecialEffect";
import { type AttributeList, resolveRuneSpecialEffects } from "./resolveRuneSpecialEffects";

const log = logger("RuneSpecialConfigManager");

/** Resolves the rune effects of battle units. The tables are read once for the whole run, also when that fails. */
export class RuneSpecialConfigManager {
  static readonly instance = new RuneSpecialConfigManager();

  private tables: ReturnType<typeof readRuneTables> | null = null;

  /** Never fails: without the tables a unit fights without rune effects. */
  async resolveEffects(attrList: AttributeList | null | undefined): Promise<RuneSpecialEffect[]> {
    this.tables ??= readRuneTables();
    try {
      const { effects, warnings } = resolveRuneSpecialEffects(attrList, ...(await this.tables));
      for (const warning of warnings) log.warn(warning);
      return effects;
    } catch (error) {
      log.warn("读取符文特殊效果配置失败", error);
      return [];
    }
  }
}

async function readRuneTables() {
  const tables = Context.requireService(TableReaderService);
  return Promise.all([
    tables.read("base_magic_attr"),
    tables.read("base_rune_special_entry"),
    tables.read("base_skill_buff"),
  ]);
}
