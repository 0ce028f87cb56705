/** The coarse class of a battle entity. Effects, timers and the camera have none (0); clones take their summoner's. */
export enum EntityTags {
  PLAYER = 1,
  ENEMY = 2,
  BULLET = 3,
  DAMAGE_COLLIDER = 4,
  NPC = 5,
  PICKUP = 6,
  SUMMON = 7,
}
