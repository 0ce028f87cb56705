import { Effect, Part } from "#art/Effect";

/** An attribute falls: arrows at the feet. */
export default (
  <Effect width={100} height={60}>
    <Part name="arrow1" of="texture/arrow" scale={1.15} x={-56} />
    <Part name="arrow2" of="texture/arrow" scale={1.15} />
    <Part name="arrow3" of="texture/arrow" scale={1.15} x={56} />
  </Effect>
);
