import { type BattleHudRefs, DropItemSpawner } from "#battle/stage";
import { BundleName } from "#data";
import { Camera, type GameNode, Label, RichText, scenes } from "#engine";
import { ResUtil } from "#framework";

/** The parts of the battle prefab; what it lacks is null. */
export interface BattleGameContainerRefs extends BattleHudRefs {
  gameContainer: GameNode;
  mapLayer: GameNode | null;
  floorLayer: GameNode | null;
  enenyLayer: GameNode | null;
  playerLayer: GameNode | null;
  effectLayer: GameNode | null;
  txtLayer: GameNode | null;
  mainCamera: Camera | null;
}

/** The node tree of a battle: its layers, its camera and its HUD. */
export class BattleGameContainer {
  /**
   * Puts a new tree into the engine's scene; rejects when the prefab cannot be loaded.
   * @param isStillWanted asked once the prefab has arrived; when false nothing is made
   */
  static async load(isStillWanted: () => boolean): Promise<BattleGameContainerRefs | null> {
    const prefab = await ResUtil.loadBundleRes(BundleName.Battle, "prefab/Game", "prefab");
    if (!scenes.root || !isStillWanted()) return null;
    const container = prefab.create();
    scenes.root.add(container);
    container.siblingIndex = 0;

    const refs = findRefs(container);
    if (refs.bossHpbarNode) refs.bossHpbarNode.active = false;
    if (refs.arenaNode) refs.arenaNode.active = false;
    DropItemSpawner.attachSceneNodes(refs.floorLayer, refs.wavesNode?.child("target") ?? null);
    return refs;
  }
}

function findRefs(gameContainer: GameNode): BattleGameContainerRefs {
  const layer = (name: string) => gameContainer.findByPath(`map/Layer/${name}`);
  const hud = (path: string) => gameContainer.findByPath(`map/battleInfoNode/${path}`);
  const label = (path: string) => hud(path)?.getComponent(Label) ?? null;
  const richText = (path: string) => hud(path)?.getComponent(RichText) ?? null;
  return {
    gameContainer,
    mapLayer: layer("MapLayer"),
    floorLayer: layer("FloorLayer"),
    enenyLayer: layer("EnenyLayer"),
    playerLayer: layer("PlayerLayer"),
    effectLayer: layer("EffectLayer"),
    txtLayer: layer("TxtLayer"),
    mainCamera: gameContainer.findByPath("map/Camera")?.getComponent(Camera) ?? null,
    bossHpbarNode: hud("bossBarNode"),
    bossHpbar: hud("bossBarNode/bar"),
    wavesNode: hud("wavesNode"),
    classLabel: label("wavesNode/classLabel"),
    enterTimesLabel: richText("wavesNode/enterTimesLabel"),
    chaseKillLabel: richText("wavesNode/chaseKillLabel"),
    arenaNode: hud("arenaNode"),
    arenaNameLabel: label("arenaNode/arenaName"),
    arenaEndTimeLabel: label("arenaNode/endTime"),
    arenaDownTimeLabel: label("arenaNode/downTime"),
  };
}
