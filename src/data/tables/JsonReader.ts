/*
 * Fetches one table and turns each failure into an error that names the bundle.
 */
import { assets } from "#engine";
import { isJsonObject } from "../isJsonObject";
import { type Table, TableReaderBase } from "./ITableReader";

/** Takes tables from JSON assets of a loaded bundle. */
export class JsonReader extends TableReaderBase {
  async read(bundleName: string, tablePath: string): Promise<Table> {
    // Only looks the bundle up, so it has to be loaded beforehand.
    const bundle = assets.bundle(bundleName);
    if (!bundle) throw new Error(`[TableReaderBase] 未找到 bundle: ${bundleName}`);
    const place = `bundleName=${bundleName}, tablePath=${tablePath}`;
    const table = await bundle.load(tablePath, "json").catch((cause: unknown) => {
      throw new Error(`[TableReaderBase] 加载表格失败: ${place}`, { cause });
    });
    if (!isJsonObject(table)) throw new Error(`[TableReaderBase] 表格数据格式错误(仅支持对象映射): ${place}`);
    // Just the outer shape was checked; rows with wrong fields pass through unnoticed.
    return table as Table;
  }
}
