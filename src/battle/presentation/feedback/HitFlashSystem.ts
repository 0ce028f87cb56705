/*
 * Turns reported wounds into white flashes that fade linearly. The shader loads in the background,
 * and until it arrives a wound starts no flash. From then on a wound gives the skeleton the shared
 * material and records the time left under the entity id, which process counts down frame by frame
 * while it writes the matching intensity.
 */
import { BattleSystem, BattleTimeStop, CombatEvent } from "#battle/world";
import { BundleName } from "#data";
import { engine, isValid, Material, Skeleton } from "#engine";
import { logger, ResUtil } from "#framework";
import { activeNodeOf } from "../entityNodes";

const FLASH_DURATION = 0.15;
const FLASH_SHADER_PATH = "shaders/spine-flash-white";

interface Flash {
  /** Real seconds. */
  timeLeft: number;
  skeleton: Skeleton;
}

/** Flashes a wounded unit white. Not installed by default. */
export class HitFlashSystem extends BattleSystem {
  private sharedMaterial: Material | null = null;
  /** By entity id. */
  private readonly flashing = new Map<number, Flash>();

  override onInitialize(): void {
    ResUtil.loadBundleRes(BundleName.Battle, FLASH_SHADER_PATH, "shader").then(
      (shader) => {
        this.sharedMaterial = new Material(shader);
      },
      (error) => logger("HitFlashSystem").warn("加载闪白 Effect 失败", error),
    );
    this.listen(CombatEvent.DamageApplied, ({ targetId }) => this.onDamage(targetId));
  }

  override process(): void {
    for (const [id, flash] of this.flashing) {
      // A paused entity keeps its time left, so its flash stands still and fades on afterwards.
      if (BattleTimeStop.shouldPauseEntity(this.battle.findEntityById(id))) continue;
      flash.timeLeft -= engine.dt;
      // With 0.075 s left this gives 0.5. The clamp makes the last write before the entry is
      // removed exactly 0.
      setFlashIntensity(flash.skeleton, Math.max(0, flash.timeLeft / FLASH_DURATION));
      if (flash.timeLeft <= 0 || !isValid(flash.skeleton)) this.flashing.delete(id);
    }
  }

  private onDamage(targetId: number): void {
    const target = this.battle.findEntityById(targetId);
    if (!this.sharedMaterial || !target || BattleTimeStop.shouldPauseEntity(target)) return;
    const skeleton = activeNodeOf(target)?.findComponent(Skeleton);
    if (!skeleton) return;
    skeleton.material ??= this.sharedMaterial;
    // Another wound replaces the entry, so the fade starts again from full instead of adding up.
    this.flashing.set(targetId, { timeLeft: FLASH_DURATION, skeleton });
    setFlashIntensity(skeleton, 1);
  }
}

/** A skeleton draws with its own copies of the material, which exist from its first drawing on. */
function setFlashIntensity(skeleton: Skeleton, intensity: number): void {
  for (const material of skeleton.drawnMaterials) if (material.shader) material.set("flashIntensity", intensity);
}
