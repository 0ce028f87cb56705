/*
 * Shows one banner whenever the hero's combat power changes. Loading starts in the constructor and
 * is not waited for; until it ends, `show` only remembers the newest change. Afterwards `show`
 * opens a banner or reuses the living one, and a tick on each engine step ages it and removes it
 * when its time is up.
 */
import { BundleName, FightBanner } from "#data";
import { Box, engine, fillParent, GameNode, isValid, type Prefab } from "#engine";
import { findCanvas, logger, ResUtil } from "#framework";
import { FightUpdateUI } from "./FightUpdateUI";

const log = logger("FightUpdateService");

interface FightChange {
  oldFight: number;
  currFight: number;
}

/** Announces every change of the hero's combat power, above all screens. */
export class FightUpdateService extends FightBanner {
  /**
   * Prefab and root are set together when loading ends; as long as they are null, nothing can be
   * shown.
   */
  private prefab: Prefab | null = null;
  private root: GameNode | null = null;
  private banner: FightUpdateUI | null = null;
  /** The newest change from before the banner was loaded. */
  private pending: FightChange | null = null;

  constructor() {
    super();
    this.load();
  }

  show(oldFight: number, currFight: number): void {
    if (oldFight === currFight) return;
    const { prefab, root } = this;
    if (!prefab || !root) {
      this.pending = { oldFight, currFight };
      return;
    }
    // Adding the root to its own parent again keeps it in front of screens that joined the canvas
    // later.
    root.parent?.add(root);
    if (isValid(this.banner)) this.banner.refresh(oldFight, currFight);
    else this.open(prefab, root, { oldFight, currFight });
  }

  /** Ends the service: another one takes its place after a restart. */
  destroy(): void {
    // Takes the same function and owner as the subscription in `load`, or the tick would go on.
    engine.opened.off(this.tick, this);
    if (isValid(this.root)) this.root.destroy();
  }

  private async load(): Promise<void> {
    const prefab = await ResUtil.loadBundleRes(BundleName.UI, "fightUpdate/fightUpdate", "prefab");
    const canvas = findCanvas();
    if (!canvas) throw new Error("[FightUpdateService] 当前场景中未找到 Canvas 节点，无法初始化。");
    this.prefab = prefab;
    this.root = new GameNode("UIFightUpdateRoot");
    this.root.addComponent(Box);
    canvas.node.add(this.root);
    fillParent(this.root);
    // Only possible once prefab and root are set: before that `show` would merely store the change
    // again, and the next line would drop it.
    if (this.pending) this.show(this.pending.oldFight, this.pending.currFight);
    this.pending = null;
    engine.opened.on(this.tick, this);
  }

  private open(prefab: Prefab, root: GameNode, { oldFight, currFight }: FightChange): void {
    const node = prefab.create();
    const banner = node.getComponent(FightUpdateUI);
    if (!banner) {
      node.destroy();
      log.warn("fightUpdate prefab 上未找到 FightUpdateUI 组件。");
      return;
    }
    root.add(node);
    this.banner = banner;
    banner.init(oldFight, currFight);
  }

  private tick(): void {
    const { banner } = this;
    if (!isValid(banner)) return;
    banner.tick(engine.dt);
    if (!banner.isEnd()) return;
    banner.node.destroy();
    // Lets the next change open a fresh banner.
    this.banner = null;
  }
}
