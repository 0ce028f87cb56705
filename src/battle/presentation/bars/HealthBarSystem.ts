/*
 * Each frame this visits the units that have a node, hit points and a collider, keeps one UnitBar
 * per unit, and decides anew whether that bar shows. A visible bar is put at the top of the body,
 * given its side's frame and then filled. UnitBar looks its nodes up once and remembers what it
 * last wrote, so unchanged hit points cost no label or fill write. The frames load in the
 * background, and until they arrive a bar keeps the sprite it already has.
 */
import {
  ColliderComponent,
  DEFAULT_ENEMY_BAR_SPRITE,
  EntityTags,
  HealthComponent,
  isDeathLocked,
  isUntargetableClone,
  loadBarFrame,
  NodeComponent,
  PLAYER_BAR_SPRITE,
  UnitNodePath,
} from "#battle/world";
import { EcsSystem, type Entity } from "#ecs";
import { type GameNode, Label, Sprite, type SpriteFrame } from "#engine";
import { activeNodeOf, bodyTopOf, isBoss } from "../entityNodes";

/** A fill that differs less than this from the one shown is not worth a redraw. */
const RATIO_TOLERANCE = 0.0001;

/** The bar group of one unit node, and what was last written to it. */
class UnitBar {
  readonly group: GameNode | null;
  readonly fill: Sprite | null;
  private readonly value: Label | null;
  /**
   * NaN equals nothing and fails every comparison, so the first show() writes both text and fill.
   */
  private ratio = Number.NaN;
  private current = Number.NaN;
  private max = Number.NaN;

  constructor(readonly root: GameNode) {
    this.group = root.findByPath(UnitNodePath.barGroup);
    this.fill = root.findByPath(UnitNodePath.bar)?.getComponent(Sprite) ?? null;
    this.value = root.findByPath(UnitNodePath.value)?.getComponent(Label) ?? null;
  }

  setVisible(visible: boolean): void {
    if (this.group) this.group.active = visible;
    if (this.fill) this.fill.node.active = visible;
    if (this.value) this.value.node.active = visible;
    // Forgetting these makes the next show() write text and fill again. The maximum can stay,
    // because a changed current value is enough to rewrite the label.
    if (!visible) this.ratio = this.current = Number.NaN;
  }

  show({ current, max }: HealthComponent): void {
    if (this.value && (current !== this.current || max !== this.max)) {
      this.current = current;
      this.max = max;
      this.value.text = `${wholePoints(current)}/${wholePoints(max)}`;
    }
    // A maximum of 0 gives a full bar instead of a division by zero, and hit points outside 0 to
    // max are clamped to the ends.
    const ratio = max > 0 ? Math.max(0, Math.min(1, current / max)) : 1;
    // The comparison is with the ratio last drawn, which stays as it is when a redraw is skipped.
    // Small changes therefore add up until they pass the tolerance.
    if (!this.fill || Math.abs(ratio - this.ratio) < RATIO_TOLERANCE) return;
    this.ratio = ratio;
    this.fill.fillRange = ratio;
  }
}

/** Shows the hit points of each unit in a bar on top of its body. Bosses have their own bar, clones and the dead none. */
export class HealthBarSystem extends EcsSystem {
  private readonly bars = new WeakMap<Entity, UnitBar>();
  /** By entity tag. */
  private readonly frames = new Map<number, SpriteFrame | null>();

  constructor() {
    super([NodeComponent, HealthComponent, ColliderComponent]);
  }

  override onInitialize(): void {
    void Promise.all([loadBarFrame(DEFAULT_ENEMY_BAR_SPRITE), loadBarFrame(PLAYER_BAR_SPRITE)]).then(
      ([enemy, player]) => {
        this.frames.set(EntityTags.ENEMY, enemy).set(EntityTags.PLAYER, player);
      },
    );
  }

  override process(entities: readonly Entity[]): void {
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const node = activeNodeOf(entity);
      if (!node) continue;
      const bar = this.barOf(entity, node);
      const visible = !isUntargetableClone(entity) && !isBoss(entity) && !isDeathLocked(entity);
      // This comes before the early exit, so that a unit that dies while its bar is showing has it
      // hidden.
      bar.setVisible(visible);
      if (!visible || !bar.group) continue;
      bar.group.y = bodyTopOf(entity) ?? 0;
      // Looked up each frame because the frames may arrive after the unit. A tag without an entry
      // leaves the sprite as it is.
      const frame = this.frames.get(entity.tag);
      if (frame && bar.fill) bar.fill.frame = frame;
      bar.show(entity.getComponent(HealthComponent)!);
    }
  }

  private barOf(entity: Entity, node: GameNode): UnitBar {
    let bar = this.bars.get(entity);
    // A unit seen for the first time, or one that was given another node, needs a new UnitBar,
    // since the old one holds parts of the old node.
    if (bar?.root !== node) {
      bar = new UnitBar(node);
      this.bars.set(entity, bar);
    }
    return bar;
  }
}

const wholePoints = (value: number): number => Math.max(0, Math.floor(value));
