import { Effect, Part } from "#art/Effect";

/** The bolt that ranged foes throw. */
export default (
  <Effect width={48} height={24}>
    <Part name="bolt" of="texture/bolt" x={-14} width={84} height={40} />
  </Effect>
);
