import type { t_reward } from "#protocol";

/**
 * What start-up and the message handlers tell parts of the game that are not below them. Whoever is not there is
 * skipped.
 */

interface BattleParts {
  /** The driver of the battle world. */
  readonly driver: { pauseBattle(paused: boolean): void } | null;
  /** Takes the place of the oldest reported kill and lets the rewards fall there. */
  readonly drops: { consumeKillResponse(rewards: t_reward[] | null): void } | null;
  /** Adds up what the battle has brought. */
  readonly rewards: { push(rewards: t_reward[]): void } | null;
}

/** The classes of the battle, once there are any. */
export const battle: BattleParts = { driver: null, drops: null, rewards: null };
