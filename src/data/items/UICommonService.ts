import { type Color, type GameNode, isValid, Label, Material, Sprite, type SpriteFrame } from "#engine";
import { Context, LatestOnly, logger, NumberUnitConverter, ResUtil } from "#framework";
import { longToNumber } from "#protocol";
import { getRewardKind } from "../constants/RewardKind";
import type { TableRows } from "../rows";
import { TableReaderService } from "../tables/TableReaderService";
import { type IconRow, iconKinds } from "./iconKinds";

const log = logger("UICommonService");

const ITEM_NODE = "commonItem";
const LABEL_Y = -38;
const LABEL_Y_ABOVE_NAME = 45;

export interface IconOptions {
  /** The piece itself, for its quality and level. */
  equip?: { quality?: number; lv?: number } | null;
  /** For equipment and runes; wins over the piece's or row's own. */
  lv?: number;
  /** Wins over the kind's own. */
  quality?: number;
  /** False hides the quality frame. */
  bg?: boolean;
  /** Text in place of count or level; "" hides it. */
  lb?: string;
  /** Gems always show theirs. */
  showName?: boolean;
  /** Marks the piece as worn. */
  isEquip?: boolean;
  showQualityEffect?: boolean;
  /** Called when the icon is tapped. */
  showDesc?: () => void;
}

/** Draws the one item icon of the game, greys what is locked and writes attribute values. */
export class UICommonService {
  private readonly drawings = new WeakMap<GameNode, LatestOnly>();
  private readonly tapHandlers = new WeakMap<GameNode, () => void>();

  /** Shows what `id` stands for in the middle of `node`. Of several calls for one node the last wins. */
  async setIcon(node: GameNode | null, id: number, num = 1, options: IconOptions = {}): Promise<void> {
    if (!node || !isValid(node)) return;
    const isLatest = this.drawingOn(node).begin();
    const item = await this.ensureCommonItemNode(node);
    if (!item || !isLatest()) return;

    const kind = iconKinds[getRewardKind(id)];
    const { table, scale = 1 } = kind;
    const row = (await Context.requireService(TableReaderService).readOne(table, "id", id)) as IconRow | null;
    if (!row?.icon) {
      this.warn(row ? `setIcon: 无法识别的 reward kind, id=${id}` : `setIcon: ${table} 中未找到 id=${id}`);
      if (isLatest()) this.clearIcon(item);
      return;
    }

    const quality = options.quality ?? kind.quality?.(row, options);
    const frameName = options.bg !== false && quality !== undefined ? await this.getQualityBgName(quality) : null;
    const [frame, icon] = await Promise.all([
      frameName ? this.loadIconSpriteFrame(`icon/quality/${frameName}`) : null,
      this.loadIconSpriteFrame(`icon/${kind.folder}/${row.icon}`),
    ]);
    if (!isLatest() || !isValid(item)) return;

    showPicture(item.child("bg"), frame);
    const iconNode = item.child("icon");
    const iconSprite = iconNode?.getComponent(Sprite);
    if (iconSprite && icon) iconSprite.frame = icon;
    if (iconNode) {
      iconNode.scaleX = scale;
      iconNode.scaleY = scale;
    }

    const showsName = kind.alwaysNamed || options.showName === true;
    showText(item.child("namelb"), showsName ? (row.name ?? "") : "");
    const label = item.child("lb");
    showText(label, options.lb ?? countOrLevel(num, kind.level?.(row, options)));
    if (label) label.y = showsName ? LABEL_Y_ABOVE_NAME : LABEL_Y;
    // Above a name the count stands on the frame's crown, where it needs a dark ground.
    const plate = item.child("countPlate");
    if (plate) plate.active = showsName && label?.active === true;
    const worn = item.child("isEquip");
    if (worn) worn.active = options.isEquip === true;
    if (options.showQualityEffect) {
      this.warn("setIcon: commonItem 预制体未配置品质特效节点，showQualityEffect 暂未生效");
    }
    this.setTapHandler(item, options.showDesc);
  }

  /** Greys every picture and label of `node` and below, or gives them their colours back. */
  setGrey(node: GameNode | null | undefined, isGrey = true): void {
    if (!node) return;
    const material = isGrey ? Material.GREY : Material.NORMAL;
    for (const sprite of node.findComponents(Sprite)) sprite.material = material;
    for (const label of node.findComponents(Label)) label.material = material;
  }

  /** @param attrType 1 for hundredths of a per cent, anything else for a plain number */
  formatAttrValue(value: unknown, attrType?: number, withPlus = false): string {
    const number = longToNumber(value, 0);
    const text = attrType === 1 ? `${number / 100}%` : NumberUnitConverter.formatGeneral(number);
    return withPlus ? `+${text}` : text;
  }

  async serializeAttrValue(attrId: number, value: unknown, withPlus = false): Promise<string> {
    const row = await this.getMagicAttrCfg(attrId);
    return this.formatAttrValue(value, row?.type, withPlus);
  }

  async getMagicAttrCfg(attrId: number | null | undefined): Promise<TableRows["base_magic_attr"] | null> {
    if (!attrId) return null;
    try {
      return await Context.requireService(TableReaderService).readOne("base_magic_attr", "id", attrId);
    } catch (error) {
      this.warn(`getMagicAttrCfg 失败: attrId=${attrId}`, error);
      return null;
    }
  }

  /** The name of the picture that frames icons of this quality. */
  async getQualityBgName(quality: number): Promise<string | null> {
    const row = await Context.requireService(TableReaderService).readOne("base_equip_quality", "id", quality);
    if (row?.bg) return row.bg;
    this.warn(`getQualityBgName: base_equip_quality 中未找到 quality=${quality} 的 bg`);
    return null;
  }

  /** The colour of names and affixes of this quality; null when it has none. */
  async getQualityColor(quality = 0): Promise<Color | null> {
    const row = await Context.requireService(TableReaderService).readOne("base_equip_quality", "id", quality);
    if (row?.quality_color?.length !== 4) return null;
    const [r, g, b, a] = row.quality_color;
    return { r, g, b, a };
  }

  /** The item icon in the middle of `parent`, which may be that icon itself. */
  async ensureCommonItemNode(parent: GameNode): Promise<GameNode | null> {
    if (parent.name === ITEM_NODE) return this.reuse(parent, parent.layer);
    return this.reuseChild(parent) ?? (await this.createCommonItemNode(parent));
  }

  async createCommonItemNode(parent: GameNode): Promise<GameNode | null> {
    try {
      const prefab = await ResUtil.loadBundleRes("common", "prefab/commonItem", "prefab");
      if (!isValid(parent)) return null;
      // Another call for the same parent may have come first.
      const existing = this.reuseChild(parent);
      if (existing) return existing;
      const item = prefab.create();
      item.name = ITEM_NODE;
      this.syncNodeLayer(item, parent.layer);
      parent.add(item);
      return item;
    } catch (error) {
      this.warn("ensureCommonItemNode 加载 commonItem 失败:", error);
      return null;
    }
  }

  /** @param resPath address in the bundle "common" */
  async loadIconSpriteFrame(resPath: string): Promise<SpriteFrame | null> {
    try {
      return await ResUtil.loadBundleRes("common", resPath, "spriteFrame");
    } catch {
      this.warn(`loadIconSpriteFrame 加载失败: ${resPath}`);
      return null;
    }
  }

  syncNodeLayer(node: GameNode, layer: number): void {
    node.layer = layer;
    for (const child of node.children) this.syncNodeLayer(child, layer);
  }

  private reuseChild(parent: GameNode): GameNode | null {
    const item = parent.child(ITEM_NODE);
    if (!item) return null;
    item.x = 0;
    item.y = 0;
    item.z = 0;
    return this.reuse(item, parent.layer);
  }

  private reuse(item: GameNode, layer: number): GameNode {
    this.syncNodeLayer(item, layer);
    item.active = true;
    return item;
  }

  private drawingOn(node: GameNode): LatestOnly {
    let drawing = this.drawings.get(node);
    if (!drawing) {
      drawing = new LatestOnly(node);
      this.drawings.set(node, drawing);
    }
    return drawing;
  }

  /** A reused cell must not go on showing its previous entry. */
  private clearIcon(item: GameNode): void {
    for (const part of item.children) if (part.name !== "icon") part.active = false;
    const sprite = item.child("icon")?.getComponent(Sprite);
    if (sprite) sprite.frame = null;
    this.setTapHandler(item, undefined);
  }

  private setTapHandler(item: GameNode, handler: (() => void) | undefined): void {
    const earlier = this.tapHandlers.get(item);
    if (earlier) item.off("end", earlier);
    this.tapHandlers.delete(item);
    if (!handler) return;
    const onTap = () => handler();
    item.on("end", onTap);
    this.tapHandlers.set(item, onTap);
  }

  private warn(...parts: unknown[]): void {
    log.warn(...parts);
  }
}

function countOrLevel(num: number, level: number | undefined): string {
  if (level === undefined || num > 1) return NumberUnitConverter.formatGeneral(num);
  return level > 0 ? `Lv.${level}` : "???";
}

function showPicture(node: GameNode | null, frame: SpriteFrame | null): void {
  if (!node) return;
  node.active = frame !== null;
  const sprite = node.getComponent(Sprite);
  if (sprite && frame) sprite.frame = frame;
}

function showText(node: GameNode | null, text: string): void {
  if (!node) return;
  node.active = text !== "";
  const label = node.getComponent(Label);
  if (label) label.text = text;
}
