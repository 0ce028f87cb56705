import { Picture } from "#kit";

/** The chest that flies across the fight tab, below the rewards of the stages. */
export default (
  <node width={96} height={96} y={-70}>
    <Picture name="chest" of="texture/box" />
  </node>
);
