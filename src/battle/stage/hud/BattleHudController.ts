import { type GameNode, Label, type RichText } from "#engine";

export interface ArenaHudLabels {
  arenaNameLabel: Label | null;
  arenaEndTimeLabel: Label | null;
  /** The countdown before the duel. */
  arenaDownTimeLabel: Label | null;
}

/** The parts of `battleInfoNode`; what the prefab lacks is null. */
export interface BattleHudRefs extends ArenaHudLabels {
  bossHpbarNode: GameNode | null;
  bossHpbar: GameNode | null;
  wavesNode: GameNode | null;
  arenaNode: GameNode | null;
  classLabel: Label | null;
  enterTimesLabel: RichText | null;
  chaseKillLabel: RichText | null;
}

/** Holds the nodes of the battle HUD, switches it between stage and arena, and writes the two counters of a stage. */
export class BattleHudController {
  private refs: BattleHudRefs | null = null;

  get bossHpbarNode(): GameNode | null {
    return this.refs?.bossHpbarNode ?? null;
  }

  get bossHpbar(): GameNode | null {
    return this.refs?.bossHpbar ?? null;
  }

  get wavesNode(): GameNode | null {
    return this.refs?.wavesNode ?? null;
  }

  get arenaNode(): GameNode | null {
    return this.refs?.arenaNode ?? null;
  }

  get classLabel(): Label | null {
    return this.refs?.classLabel ?? null;
  }

  applyRefs(refs: BattleHudRefs): void {
    this.refs = refs;
  }

  clearRefs(): void {
    this.refs = null;
  }

  getArenaHudLabels(): ArenaHudLabels {
    return this.refs ?? { arenaNameLabel: null, arenaEndTimeLabel: null, arenaDownTimeLabel: null };
  }

  setBattleInfoMode(mode: "waves" | "arena"): void {
    const isArena = mode === "arena";
    show(this.bossHpbarNode, false);
    show(this.wavesNode, !isArena);
    show(this.arenaNode, isArena);
    if (!isArena) show(this.refs?.arenaDownTimeLabel?.node, false);
  }

  preloadBossNames(names: readonly string[]): void {
    this.bossHpbarNode?.child("name")?.getComponent(Label)?.preloadGlyphs(names.join(""));
  }

  /** How often the player has challenged this stage. */
  setEnterTimes(value?: number | null): void {
    showCounter(this.refs?.enterTimesLabel, "第", value, "次挑战");
  }

  /** How many chase monsters the player has defeated. */
  setChaseKillNum(value?: number | null): void {
    showCounter(this.refs?.chaseKillLabel, "已击败", value, "个天使");
  }
}

function show(node: GameNode | null | undefined, active: boolean): void {
  if (node) node.active = active;
}

function showCounter(
  label: RichText | null | undefined,
  before: string,
  count: number | null | undefined,
  after: string,
) {
  if (!label) return;
  const figure = `<color=#FF7272><size=28>${count}</color></size>`;
  label.text = count ? `<outline color=#000000 width=2>${before}${figure}${after}</outline>` : "";
}
