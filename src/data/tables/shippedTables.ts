import { readFileSync } from "node:fs";
import type { Table } from "./ITableReader";
import { TableReaderService } from "./TableReaderService";

/** For tests: the tables as they ship, with rows put in place of theirs where a case needs it. */
export function shippedTables(changes: Record<string, Table> = {}): TableReaderService {
  class FileReader {
    async read(_bundle: string, path: string): Promise<Table> {
      const file = new URL(`../../../assets/config${path}.json`, import.meta.url);
      return { ...JSON.parse(readFileSync(file, "utf8")), ...changes[path.slice(1)] };
    }
  }
  return new TableReaderService({ TableReaderClass: FileReader, bundleName: "config", pathPrefix: "" });
}
