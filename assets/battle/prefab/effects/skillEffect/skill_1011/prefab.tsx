import { Effect, Part } from "#art/Effect";

/** Two crossed cuts. */
export default (
  <Effect width={200} height={200}>
    <Part name="first" of="texture/cut" angle={-38} />
    <Part name="second" of="texture/cut" angle={40} />
    <Part name="burst" of="texture/burst" />
  </Effect>
);
