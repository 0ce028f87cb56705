import { BattleScrollMap } from "#battle/presentation";
import { Box, type GameNode } from "#engine";
import type { BattleConfigTable } from "../BattleContext";
import type { BattleCamera } from "./BattleCamera";

/** In the battle layer's units. */
export const DEFAULT_BATTLE_LAYOUT_CONFIG = Object.freeze({
  /** From the layer's bottom edge to the bottom of the background. */
  contentBottomOffsetY: 0,
  /** From the bottom of the background to the line on which units stand. */
  entityGroundOffsetY: 530,
});

export const BATTLE_ENTITY_SPAWN_Y =
  DEFAULT_BATTLE_LAYOUT_CONFIG.contentBottomOffsetY + DEFAULT_BATTLE_LAYOUT_CONFIG.entityGroundOffsetY;

export interface BattleLayoutOptions {
  /** The row of `configTable` that names the map. */
  classId: number;
  configTable: BattleConfigTable;
  mapLayer: GameNode | null;
  /** Its bottom edge becomes the bottom of the screen. */
  battleLayer: GameNode | null;
  camera: BattleCamera;
}

export interface BattleLayout {
  /** The background has loaded. */
  mapReady: Promise<void>;
  /** The ground line, in the battle layer's space. */
  entitySpawnY: number;
}

/** Lays out a side-scrolling battle: ground line, background and camera. */
export class BattleSceneInitializer {
  static init({ classId, configTable, mapLayer, battleLayer, camera }: BattleLayoutOptions): BattleLayout {
    const { bottomLocalY, bottomWorldY, worldScaleY } = resolveLayerMetrics(battleLayer);
    const contentWorldY = bottomWorldY + DEFAULT_BATTLE_LAYOUT_CONFIG.contentBottomOffsetY * worldScaleY;
    const scrollMap = mapLayer?.ensureComponent(BattleScrollMap);
    const mapReady = scrollMap?.init(classId, camera.mainCamera, contentWorldY, configTable) ?? Promise.resolve();

    camera.startSideScroll(contentWorldY);
    return { mapReady, entitySpawnY: bottomLocalY + BATTLE_ENTITY_SPAWN_Y };
  }
}

function resolveLayerMetrics(layer: GameNode | null) {
  const box = layer?.getComponent(Box);
  if (!layer || !box) return { bottomLocalY: 0, bottomWorldY: layer?.worldY ?? 0, worldScaleY: 1 };
  const bottomLocalY = -box.height * box.anchorY;
  const worldScaleY = Math.abs(layer.worldScaleY) || 1;
  return { bottomLocalY, bottomWorldY: layer.worldY + bottomLocalY * worldScaleY, worldScaleY };
}
