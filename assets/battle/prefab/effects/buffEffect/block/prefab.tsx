import { Effect, Part } from "#art/Effect";

/** A shield of light. */
export default (
  <Effect width={90} height={110}>
    <Part name="shield" of="texture/shield" y={-26} />
  </Effect>
);
