import { Effect, Part } from "#art/Effect";

/** A blade falls on the stunned. */
export default (
  <Effect width={200} height={200}>
    <Part name="ring" of="texture/ring" y={-56} />
    <Part name="blade" of="texture/blade" />
    <Part name="burst" of="texture/burst" y={-20} />
  </Effect>
);
