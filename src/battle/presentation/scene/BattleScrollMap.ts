import { BundleName, resolveNumericLoopStage, TableReaderService } from "#data";
import {
  assets,
  Box,
  type Camera,
  Component,
  GameNode,
  registerComponent,
  Sprite,
  type SpriteFrame,
  view,
} from "#engine";
import { Context, LatestOnly, logger } from "#framework";

const TAG = "BattleScrollMap";
const log = logger(TAG);

const PANEL_COUNT = 3;
const DEFAULT_MAP_RES = "default";

/** The tables whose rows name a background. */
export type MapTable = "base_class" | "base_dungeon" | "base_arena_area";

interface Panel {
  node: GameNode;
  sprite: Sprite;
  imageIndex: number;
}

/** The endless background: three panels, each as wide as the screen, of which the one left behind moves to the front. */
export class BattleScrollMap extends Component {
  private readonly loading = new LatestOnly(this);
  private frames: SpriteFrame[] = [];
  /** From left to right. */
  private panels: Panel[] = [];
  private panelWidth = 0;
  private camera: Camera | null = null;
  private contentWorldY = 0;
  private ready = false;

  /**
   * Shows the background of a table row. Never fails, and the panels of the previous map stay until the new pictures
   * are loaded. Of overlapping calls the latest wins.
   * @param contentWorldY the world y of the panels' bottom edge
   */
  async init(
    classId: number,
    camera: Camera | null,
    contentWorldY = 0,
    configTable: MapTable = "base_class",
  ): Promise<void> {
    const isLatest = this.loading.begin();
    this.camera = camera;
    this.contentWorldY = contentWorldY;
    this.ready = false;
    const frames = await loadBgFrames(`map/${await resolveMapRes(classId, configTable)}/bg`);
    if (!isLatest()) return;

    this.destroyPanels();
    this.frames = frames;
    this.panelWidth = view.width;
    const first = frames[0];
    const height =
      first && first.width > 0 && first.height > 0 ? (first.height * view.width) / first.width : view.height;
    for (let i = 0; i < PANEL_COUNT; i++) this.panels.push(this.createPanel(i, height));
    this.ready = true;
  }

  reset(...args: Parameters<BattleScrollMap["init"]>): Promise<void> {
    return this.init(...args);
  }

  override update(): void {
    if (this.ready) this.recyclePanels();
  }

  override onDestroy(): void {
    this.destroyPanels();
    this.frames = [];
    this.ready = false;
  }

  private createPanel(index: number, height: number): Panel {
    const node = new GameNode("BgPanel");
    node.layer = this.node.layer;
    const box = node.addComponent(Box);
    box.setSize(this.panelWidth, height);
    box.anchorY = 0;
    this.node.add(node);
    const panel = { node, sprite: node.addComponent(Sprite), imageIndex: 0 };
    this.showPanel(panel, (index - 1) * this.panelWidth, index);
    return panel;
  }

  private recyclePanels(): void {
    const { panels, panelWidth } = this;
    const cameraX = this.camera?.node.worldX ?? 0;
    // A panel moves once its nearer edge lies half a panel outside the view.
    const reach = panelWidth * 1.5;
    if (panels[0]!.node.worldX < cameraX - reach) {
      const panel = panels.shift()!;
      // It follows its neighbour, so that a camera that sways never puts a picture beside itself.
      const last = panels.at(-1)!;
      this.showPanel(panel, last.node.worldX + panelWidth, last.imageIndex + 1);
      panels.push(panel);
    }
    if (panels[PANEL_COUNT - 1]!.node.worldX > cameraX + reach) {
      const panel = panels.pop()!;
      this.showPanel(panel, panels[0]!.node.worldX - panelWidth, panel.imageIndex - 1);
      panels.unshift(panel);
    }
  }

  /** @param index wraps around the pictures in both directions */
  private showPanel(panel: Panel, worldX: number, index: number): void {
    const count = this.frames.length;
    panel.node.moveToWorld(worldX, this.contentWorldY);
    panel.imageIndex = count > 0 ? (index + count) % count : 0;
    panel.sprite.frame = this.frames[panel.imageIndex] ?? null;
  }

  private destroyPanels(): void {
    for (const { node } of this.panels) node.destroy();
    this.panels = [];
  }
}

registerComponent("BattleScrollMap", BattleScrollMap);

async function resolveMapRes(classId: number, configTable: MapTable): Promise<string> {
  try {
    const tables = Context.requireService(TableReaderService);
    const loop = await resolveNumericLoopStage(tables, configTable, classId, TAG);
    const name = (await tables.readOne(configTable, "id", loop?.mappedClassId ?? classId))?.map_res;
    return (typeof name === "string" && name.trim()) || DEFAULT_MAP_RES;
  } catch (error) {
    log.error("读取", configTable, "失败:", error);
    return DEFAULT_MAP_RES;
  }
}

/** Sorted by name; none when the folder cannot be loaded. */
async function loadBgFrames(folder: string): Promise<SpriteFrame[]> {
  const bundle = await assets
    .loadBundle(BundleName.Battle)
    .catch((error) => log.error("加载 battle bundle 失败:", error));
  if (!bundle) {
    log.warn(`未找到 battle bundle，无法加载背景目录: ${folder}`);
    return [];
  }
  const frames = await bundle.loadFolder(folder, "spriteFrame").catch(() => []);
  if (frames.length === 0) log.warn(`battle bundle 背景图目录加载失败或为空: ${folder}`);
  return frames.sort((a, b) => a.name.localeCompare(b.name));
}
