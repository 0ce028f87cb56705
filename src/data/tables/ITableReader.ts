/** A row as it stands in the file; `TableRows` tells the fields of each table. */
export type ITableModel = Record<string, unknown>;

/** The rows of a table by their keys, which are numbers in decimal digits. */
export type Table = Record<string, ITableModel>;

export interface ITableReader {
  /** Rejects when the table cannot be had. */
  read(bundleName: string, tablePath: string): Promise<Table>;
}

export abstract class TableReaderBase implements ITableReader {
  abstract read(bundleName: string, tablePath: string): Promise<Table>;
}
