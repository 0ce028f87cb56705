import { Effect, Part } from "#art/Effect";

/** Stars circle over a stunned head. */
export default (
  <Effect width={96} height={32}>
    <Part name="star1" of="texture/star" />
    <Part name="star2" of="texture/star" />
    <Part name="star3" of="texture/star" />
  </Effect>
);
