import { Press } from "#kit";
import { fields } from "#prefab";
import { GemItem } from "#screens/gem/GemItem";

const item = fields(GemItem);

/** A cell of a gem list; the item icon is put into `icon`. */
export default (
  <node width={132} height={132}>
    <GemItem />
    <Press click={item.onClickItem} />
    <node bind={item.icon} width={118} height={118} />
  </node>
);
