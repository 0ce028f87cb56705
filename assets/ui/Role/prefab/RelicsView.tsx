/*
 * The relics page is one scrolling list of relicsItem cells, bound to RelicsView; the TouchBlocker
 * before it stops touches from passing through to what lies behind.
 */
import { TouchBlocker } from "#engine";
import { List } from "#kit";
import { fields } from "#prefab";
import { RelicsView } from "#screens/hero/relics/RelicsView";

const view = fields(RelicsView);

export default (
  <node fill>
    <RelicsView />
    <TouchBlocker />
    <List
      name="list"
      cell="ui:Role/prefab/relicsItem"
      bind={view.scrollView}
      width={696}
      height={900}
      top={8}
      bottom={0}
    />
  </node>
);
