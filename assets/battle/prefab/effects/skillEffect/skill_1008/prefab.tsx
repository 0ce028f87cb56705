import { Effect, Part } from "#art/Effect";

/** The ring of steel around the whirling hero. */
export default (
  <Effect width={460} height={200}>
    <Part name="whirl" of="texture/whirl_0" width={460} height={200} />
  </Effect>
);
