import { Effect, Part } from "#art/Effect";

/** The ring of light out of which the doubles step. */
export default (
  <Effect width={200} height={200}>
    <Part name="beam" of="texture/beam" y={-90} anchorY={0} />
    <Part name="ring" of="texture/ring" y={-90} />
    <Part name="echo" of="texture/ring" y={-90} />
  </Effect>
);
