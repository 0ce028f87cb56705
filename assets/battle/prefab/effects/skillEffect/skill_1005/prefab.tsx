import { Effect, Part } from "#art/Effect";

/** The ring of light out of which the doubles step. */
export default (
  <Effect width={200} height={200}>
    <Part name="beam" of="texture/beam" y={-112} width={170} height={330} anchorY={0} />
    <Part name="ring" of="texture/ring" y={-112} />
    <Part name="echo" of="texture/ring" y={-112} />
  </Effect>
);
