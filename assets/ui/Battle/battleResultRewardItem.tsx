import { RewardItem } from "#data";

/** Narrower than the common reward cell: a battle brings many things, five to a row. */
export default (
  <node width={118} height={122}>
    <RewardItem />
  </node>
);
