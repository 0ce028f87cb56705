/*
 * Holds the single spark that the hit clip moves by name.
 */
import { Effect, Part } from "#art/Effect";

export default (
  <Effect width={120} height={120}>
    <Part name="spark" of="texture/spark" />
  </Effect>
);
