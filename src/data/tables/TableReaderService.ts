import { ErrorTextTable } from "#framework";
import type { TableName, TableRows } from "../rows";
import type { ITableModel, ITableReader, Table } from "./ITableReader";

type FieldValue<Row> = [field: "id" | (keyof Row & string), value: unknown];

/** Up to three fields of a row, each followed by the value that it must have. */
type FieldValues<Row> =
  | FieldValue<Row>
  | [...FieldValue<Row>, ...FieldValue<Row>]
  | [...FieldValue<Row>, ...FieldValue<Row>, ...FieldValue<Row>];

export type RowsById<Name extends TableName> = Readonly<Record<number, TableRows[Name] | undefined>>;

export interface TableReaderConfig {
  TableReaderClass: new () => ITableReader;
  /** The bundle that holds the tables. It must have been loaded. */
  bundleName: string;
  /** Stands before every table name. */
  pathPrefix: string;
}

/**
 * The game's static data. A table is read whole on first use and kept; its rows are shared, so nobody may change them.
 * Answers always arrive later, also for a table that is already here.
 */
export class TableReaderService extends ErrorTextTable {
  private readonly tableReader: ITableReader;
  private readonly tableCache = new Map<string, Table>();
  private readonly tableLoadPromises = new Map<string, Promise<Table>>();

  constructor(private readonly config: TableReaderConfig) {
    super();
    this.tableReader = new config.TableReaderClass();
  }

  /** All rows in ascending order of their keys, in a list of the caller's own. */
  async read<Name extends TableName>(tableName: Name): Promise<TableRows[Name][]> {
    return Object.values(await this.getTableData(tableName)) as unknown as TableRows[Name][];
  }

  /** The rows by their `id`, for many look-ups after one wait. */
  async readById<Name extends TableName>(tableName: Name): Promise<RowsById<Name>> {
    return (await this.getTableData(tableName)) as unknown as RowsById<Name>;
  }

  /**
   * The first row whose fields equal all given values, or null: `readOne("base_skill", "id", 100101)`.
   * Values are compared strictly, so convert texts and 64-bit values first.
   */
  async readOne<Name extends TableName>(
    tableName: Name,
    ...pairs: FieldValues<TableRows[Name]>
  ): Promise<TableRows[Name] | null> {
    if ((pairs as unknown[]).length === 0) {
      throw new Error(`[TableReaderService] readOne 参数不能为空: tableName=${tableName}`);
    }
    if (pairs.length % 2 !== 0) {
      throw new Error(`[TableReaderService] readOne 参数必须是字段名和值成对传入: tableName=${tableName}`);
    }
    const row = findRow(await this.getTableData(tableName), pairs);
    return row as unknown as TableRows[Name] | null;
  }

  async getTableData(tableName: string): Promise<Table> {
    return this.tableCache.get(tableName) ?? this.tableLoadPromises.get(tableName) ?? this.load(tableName);
  }

  private load(tableName: string): Promise<Table> {
    const { bundleName, pathPrefix } = this.config;
    const load = this.tableReader
      .read(bundleName, `${pathPrefix}/${tableName}`)
      .then((table) => {
        this.tableCache.set(tableName, table);
        return table;
      })
      .finally(() => this.tableLoadPromises.delete(tableName));
    this.tableLoadPromises.set(tableName, load);
    return load;
  }
}

function findRow(table: Table, pairs: unknown[]): ITableModel | null {
  if (pairs.length === 2 && pairs[0] === "id") {
    const key = String(pairs[1]);
    const row = Object.hasOwn(table, key) ? table[key] : undefined;
    if (row && row["id"] === pairs[1]) return row;
  }
  for (const key in table) {
    const row = table[key]!;
    if (matches(row, pairs)) return row;
  }
  return null;
}

function matches(row: ITableModel, pairs: unknown[]): boolean {
  for (let index = 0; index < pairs.length; index += 2) {
    const field = String(pairs[index]);
    if (!Object.hasOwn(row, field) || row[field] !== pairs[index + 1]) return false;
  }
  return true;
}
