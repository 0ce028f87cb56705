import { Context, EventTrigger, GameEvent, ResUtil } from "#framework";
import { isJsonObject } from "../isJsonObject";

export interface LocalizationConfig {
  defaultLanguage: string;
  /** Folder of the text tables in the bundle "resources". */
  resourcePath: string;
}

export type TextParams = Record<string, string | number>;
type TextTable = Record<string, string>;

/** Interface texts by key. A look-up never waits: until the first table is here it answers the key. */
export class LocalizationService {
  private readonly resourcePath: string;
  private _currentLang: string;
  private _initialized = false;
  private table: TextTable = {};
  private firstLoad: Promise<void> | null = null;
  private lastRequest = 0;
  /** The request whose outcome is in force; older ones that end later change nothing. */
  private settledRequest = 0;

  constructor(config: Partial<LocalizationConfig> = {}) {
    this._currentLang = config.defaultLanguage ?? "zh";
    this.resourcePath = config.resourcePath ?? "localization";
  }

  /** The text of the registered service, or the key itself. */
  static t(key: string, params?: TextParams): string {
    return Context.getService(LocalizationService)?.t(key, params) ?? key;
  }

  get currentLang(): string {
    return this._currentLang;
  }

  get initialized(): boolean {
    return this._initialized;
  }

  /** Loads the first table, once. After a failure only `setLanguage` tries again. */
  init(): Promise<void> {
    if (this._initialized) return Promise.resolve();
    this.firstLoad ??= this.load(this._currentLang).then(() => {
      this.firstLoad = null;
    });
    return this.firstLoad;
  }

  /** True when this is the language now. Of overlapping calls the newest decides. */
  async setLanguage(lang: string): Promise<boolean> {
    if (lang === this._currentLang && this._initialized) {
      this.settledRequest = ++this.lastRequest;
      return true;
    }
    try {
      if (!(await this.load(lang))) return lang === this._currentLang;
    } catch (error) {
      console.warn(`[LocalizationService] 切换语言到 "${lang}" 失败:`, error);
      return false;
    }
    EventTrigger.dispatch(GameEvent.LanguageChanged, lang);
    return true;
  }

  /** @param params values for the places in braces, filled in one after another */
  t(key: string, params?: TextParams): string {
    if (!this._initialized && !this.firstLoad) {
      this.init().catch((error) => console.warn("[LocalizationService] 自动初始化失败:", error));
    }
    let text = Object.hasOwn(this.table, key) ? this.table[key] : null;
    if (text == null) {
      if (this._initialized) console.warn(`[LocalizationService] 缺少翻译 Key: "${key}"`);
      text = key;
    }
    for (const [name, value] of Object.entries(params ?? {})) text = text.replaceAll(`{${name}}`, () => String(value));
    return text;
  }

  tBatch(keys: string[]): string[] {
    return keys.map((key) => this.t(key));
  }

  getTable(): Readonly<TextTable> {
    return this.table;
  }

  /** False when a newer request has been settled meanwhile. */
  private async load(lang: string): Promise<boolean> {
    const request = ++this.lastRequest;
    const table = await this.readTable(lang);
    if (request < this.settledRequest) return false;
    this.settledRequest = request;
    this.table = table;
    this._currentLang = lang;
    this._initialized = true;
    return true;
  }

  private async readTable(lang: string): Promise<TextTable> {
    const path = `${this.resourcePath}/${lang}`;
    const table = await ResUtil.loadBundleRes("resources", path, "json").catch((cause: Error) => {
      throw new Error(`加载语言文件失败: ${path} — ${cause.message}`, { cause });
    });
    if (!isJsonObject(table)) throw new Error(`语言文件格式错误: ${path} — 期望 JSON 对象`);
    return table as TextTable;
  }
}
