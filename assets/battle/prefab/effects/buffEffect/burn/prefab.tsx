import { Effect, Part } from "#art/Effect";
import { FLAME_ANCHOR } from "#art/flame";

/** Small flames on whoever burns. */
export default (
  <Effect width={80} height={100}>
    <Part name="flame1" of="texture/flame_0" x={-22} y={-20} scale={0.8} {...FLAME_ANCHOR} />
    <Part name="flame2" of="texture/flame_3" x={20} y={-6} scale={0.66} {...FLAME_ANCHOR} />
    <Part name="flame3" of="texture/flame_5" x={2} y={-46} {...FLAME_ANCHOR} />
  </Effect>
);
