/*
 * Plays a requested animation, or a substitute from the same skeleton when that one is absent or
 * fails to start. trySetAnimation makes at most two attempts and returns the name that runs, so
 * the caller can tell a substitute from its request. Warnings pass through isNew, whose keys are
 * kept as long as the starter lives.
 */
import { UnitAnimationFallbackOrder } from "#battle/world";
import type { Skeleton, SkeletonData } from "#engine";
import { logger } from "#framework";

const log = logger("AnimationSystem");

/** Starts animations on skeletons, with a fallback for one that a skeleton lacks. Warns once about each gap. */
export class AnimationStarter {
  private readonly warned = new Set<string>();

  /** @returns the name that was started, which may be a fallback; "" when nothing was */
  trySetAnimation(skeleton: Skeleton, requested: string, loop: boolean): string {
    const { data } = skeleton;
    const name = requested.trim();
    if (!name || !data) return "";
    // An animation that exists but throws on play also goes on to the fallback.
    const exists = data.findAnimation(name) !== null;
    if (exists && this.playSkeletonAnimation(skeleton, name, loop)) return name;

    const names = data.animations.map((animation) => animation.name);
    const fallback = getFallbackAnimationName(names, name);
    const available = `可用动作: [${names.join(", ")}]`;
    if (fallback && this.playSkeletonAnimation(skeleton, fallback, loop)) {
      if (this.isNew(data, "fallback", name, fallback)) {
        log.warn(`state '${name}' 不存在，已兜底播放 '${fallback}'。${available}`);
      }
      return fallback;
    }
    if (this.isNew(data, "missing", name)) {
      log.warn(`failed to find animation for state '${name}' on skeleton '${data.id}'. ${available}`);
    }
    return "";
  }

  private playSkeletonAnimation(skeleton: Skeleton, name: string, loop: boolean): boolean {
    try {
      skeleton.play(name, loop);
      return true;
    } catch (error) {
      // The data is not null here, since trySetAnimation returns early without it. Looping and
      // one-shot failures are separate keys.
      if (this.isNew(skeleton.data!, "failure", name, String(loop))) {
        const attempt = { name, loop, current: skeleton.animation };
        log.warn("[playSkeletonAnimation failed]", attempt, error);
      }
      return false;
    }
  }

  private isNew(data: SkeletonData, ...parts: string[]): boolean {
    // For example "test|fallback|skill1|idle". Skeletons with the same data id share their
    // warnings.
    const key = [data.id, ...parts].join("|");
    if (this.warned.has(key)) return false;
    this.warned.add(key);
    return true;
  }
}

/**
 * The requested name is set aside because it is absent or has just failed. Of ["growl", "run"]
 * "run" wins by the preferred order, and ["growl"] alone gives "growl". names[0] is reached when
 * the requested animation is the only one, which earns it a second try; an empty list gives
 * undefined.
 */
function getFallbackAnimationName(names: readonly string[], requested: string): string | undefined {
  const others = names.filter((name) => name !== requested);
  return UnitAnimationFallbackOrder.find((name) => others.includes(name)) ?? others[0] ?? names[0];
}
