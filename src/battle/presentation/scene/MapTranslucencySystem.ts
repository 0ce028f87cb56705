/*
 * Sets the opacity of hero nodes from the map's answer at their logical position, and writes to a
 * node only when the value changes. Without a map nothing is touched, so the last opacity stays.
 */
import { BattleSystem, MapTranslucencyComponent, NodeComponent, TagComponent, TransformComponent } from "#battle/world";
import type { Entity } from "#ecs";
import { Opacity } from "#engine";
import { nodeOf } from "../entityNodes";

/** Makes heroes translucent where the map reports an occluder. Not installed by default. */
export class MapTranslucencySystem extends BattleSystem {
  constructor() {
    super([NodeComponent, TransformComponent, MapTranslucencyComponent]);
  }

  override process(entities: readonly Entity[]): void {
    const { map } = this.battle;
    if (!map) return;
    for (const entity of entities) {
      const node = nodeOf(entity);
      const translucency = entity.getComponent(MapTranslucencyComponent);
      if (!node || !translucency?.enabled || !isHero(entity)) continue;
      const { x, y } = entity.getComponent(TransformComponent)!.position;
      const opacity = toByte(
        map.isTranslucentWorld(x, y) ? translucency.translucentOpacity : translucency.normalOpacity,
      );
      // Compared after the conversion: 127.5 is kept as 128, so the next update finds it equal and
      // writes nothing.
      if (opacity === translucency.currentOpacity) continue;
      node.ensureComponent(Opacity).opacity = opacity;
      translucency.currentOpacity = opacity;
    }
  }
}

/**
 * An entity without a TagComponent counts as a hero.
 */
function isHero(entity: Entity): boolean {
  const tags = entity.getComponent(TagComponent);
  return !tags || tags.has("Player") || tags.has("NetworkPlayer");
}

/**
 * 300 gives 255, -5 gives 0, and NaN or an infinity gives 255, fully opaque.
 */
function toByte(value: number): number {
  return Number.isFinite(value) ? Math.max(0, Math.min(255, Math.round(value))) : 255;
}
