import { Effect, Part } from "#art/Effect";

/** Lightning from above. */
export default (
  <Effect width={160} height={220}>
    <Part name="bolt" of="texture/bolt_0" y={-20} width={150} height={620} anchorY={0} />
    <Part name="burst" of="texture/burst" y={-10} />
  </Effect>
);
