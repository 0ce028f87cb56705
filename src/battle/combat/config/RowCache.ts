import { TableReaderService } from "#data";
import { Context, logger } from "#framework";

/** A table row before it is parsed: any column may be missing or malformed. */
export type RawRow = Readonly<Record<string, unknown>>;

/**
 * Parsed rows of one table by id, with at most one load in flight per id.
 * A missing or unreadable row is cached as null, so that the frame loop does not ask for it again in every frame.
 */
export class RowCache<Data> {
  private readonly cache = new Map<number, Data | null>();
  private readonly loading = new Map<number, Promise<Data | null>>();

  constructor(
    private readonly table: "base_skill" | "base_skill_buff",
    private readonly logTag: string,
    private readonly parse: (row: RawRow) => Data | Promise<Data>,
  ) {}

  async get(id: number): Promise<Data | null> {
    this.preload(id);
    return this.loading.get(id) ?? this.getSync(id);
  }

  /** Hot. */
  getSync(id: number): Data | null {
    return this.cache.get(id) ?? null;
  }

  preload(id: number): void {
    if (!(id > 0) || this.cache.has(id) || this.loading.has(id)) return;
    const load: Promise<Data | null> = this.read(id).then((data) => {
      // A load from before `clear` must not fill the cache again.
      if (this.loading.get(id) !== load) return data;
      this.cache.set(id, data);
      this.loading.delete(id);
      return data;
    });
    this.loading.set(id, load);
  }

  clear(): void {
    this.cache.clear();
    this.loading.clear();
  }

  private async read(id: number): Promise<Data | null> {
    try {
      const row = await Context.requireService(TableReaderService).readOne(this.table, "id", id);
      return row ? await this.parse({ ...row }) : null;
    } catch (error) {
      logger(this.logTag).warn(`读取 ${this.table} 失败: id=${id}`, error);
      return null;
    }
  }
}
