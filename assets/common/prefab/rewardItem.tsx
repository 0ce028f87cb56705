import { RewardItem } from "#data";

/** A cell of a reward list; the item icon is put into it. */
export default (
  <node width={132} height={132}>
    <RewardItem />
  </node>
);
