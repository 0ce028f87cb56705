import { RuneSpecialConfigManager, RuneSpecialEffectComponent } from "#battle/combat";
import { type RoleAppearance, RoleSpineAppearance } from "#battle/presentation";
import { resolveNormalAttackSkillIdSync } from "#battle/stage";
import {
  acquirePooled,
  HeroIdComponent,
  type MountOptions,
  NodeComponent,
  SkeletonDataRegistry,
  SkillBookComponent,
  SpineAnimationComponent,
  UnitNodePool,
} from "#battle/world";
import { type HeroRow, TableReaderService } from "#data";
import type { Entity } from "#ecs";
import { type GameNode, isValid, Skeleton, type SkeletonData } from "#engine";
import { Context } from "#framework";
import { addAttack, addBody, addIdentity, addVitals } from "./heroRecords";
import { resolveSkillListWithBasic } from "./heroSkills";

/** Assembles every hero-shaped unit: the player's hero, a duel's opponent, clones. */
export class CombatUnitFactory {
  /**
   * Frames run during the waits, and each system takes the unit up once it has the records that the system needs. The
   * guard is asked after every wait; what a stopped assembly has put on the entity goes with the entity.
   */
  static async mountPlayerRole(options: MountOptions): Promise<void> {
    const { entity, entityLayer, canMount = () => true } = options;
    if (!canMount() || isValid(entity.getComponent(NodeComponent)?.node)) return;

    // 1. The node.
    const name = options.playerName || `Player_${entity.id}`;
    const node = await UnitNodePool.getInstance().acquire(entityLayer, name);
    if (!node) return;
    if (!canMount()) return node.destroy();
    acquirePooled(entity, NodeComponent).node = node;

    // 2. Body and attributes.
    const row = await readHeroRow(entity.getComponent(HeroIdComponent)?.heroId ?? 0);
    if (!canMount()) return discardNode(entity, node);
    addIdentity(options, name, row);
    addBody(entity, node, row);
    addVitals(options);

    // 3. Skills and runes.
    const skillIds = await resolveSkillListWithBasic(options.skillList, row?.skill_list);
    if (!canMount()) return;
    acquirePooled(entity, SkillBookComponent).setSkills(skillIds, resolveNormalAttackSkillIdSync(skillIds));
    if (options.enableRuneSpecialEffects !== false) {
      const effects = await RuneSpecialConfigManager.instance.resolveEffects(options.attrList);
      if (!canMount()) return;
      if (effects.length > 0) acquirePooled(entity, RuneSpecialEffectComponent).configure(effects);
    }
    addAttack(options);

    // 4. The look. A unit whose skeleton is missing fights unseen.
    const skeletonData = await SkeletonDataRegistry.instance.loadRole(row?.model_id);
    if (!canMount() || !skeletonData) return;
    const appearance = await buildAppearance(options);
    if (canMount()) dress(entity, node, skeletonData, appearance);
  }
}

async function readHeroRow(heroId: number): Promise<HeroRow | null> {
  if (heroId <= 0) return null;
  const tables = Context.requireService(TableReaderService);
  return tables.readOne("base_hero", "id", heroId).catch(() => null);
}

/** A node that the scene's clean-up has taken back may serve another unit by now. */
function discardNode(entity: Entity, node: GameNode): void {
  const holder = entity.getComponent(NodeComponent);
  if (holder?.node !== node) return;
  holder.node = null;
  node.destroy();
}

/** An empty equipment list still means "wears nothing", not "unknown". */
async function buildAppearance(options: MountOptions): Promise<RoleAppearance> {
  const { appearanceOverride: ready, equipBaseIds, equipAppearanceIds, skinBaseId } = options;
  if (ready) return { skinName: ready.skinName, attachments: new Map(ready.attachments) };
  if (equipBaseIds || equipAppearanceIds || skinBaseId !== undefined) {
    return RoleSpineAppearance.buildAppearanceFromEquipBaseIds(equipBaseIds, equipAppearanceIds, skinBaseId);
  }
  return options.isLocalPlayer
    ? RoleSpineAppearance.buildCurrentPlayerAppearance()
    : RoleSpineAppearance.createDefaultAppearance();
}

function dress(entity: Entity, node: GameNode, skeletonData: SkeletonData, appearance: RoleAppearance): void {
  const spine = acquirePooled(entity, SpineAnimationComponent);
  spine.skeletonData = skeletonData;
  spine.skinName = appearance.skinName || RoleSpineAppearance.defaultSkinName;
  spine.attachmentMap.clear();
  for (const [slot, attachment] of appearance.attachments) spine.attachmentMap.set(slot, attachment);
  spine.loop = true;
  spine.timeScale = 1;

  const skeleton = node.findComponent(Skeleton);
  if (!skeleton) return;
  skeleton.data = skeletonData;
  RoleSpineAppearance.applyToSkeleton(skeleton, appearance);
}
