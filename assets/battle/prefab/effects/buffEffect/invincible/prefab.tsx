import { Effect, Part } from "#art/Effect";

/** Nothing gets through the golden dome. */
export default (
  <Effect width={160} height={200}>
    <Part name="dome" of="texture/dome" y={8} width={236} height={290} />
  </Effect>
);
