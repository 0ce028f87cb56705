import { Effect, Part } from "#art/Effect";

/** Healing: crosses rise out of a ring. */
export default (
  <Effect width={200} height={200}>
    <Part name="ring" of="texture/ring" y={-112} />
    <Part name="cross1" of="texture/cross" x={-58} />
    <Part name="cross2" of="texture/cross" x={-26} />
    <Part name="cross3" of="texture/cross" x={6} />
    <Part name="cross4" of="texture/cross" x={36} />
    <Part name="cross5" of="texture/cross" x={64} />
  </Effect>
);
