import { registerComponent } from "#engine";
import { Prefab } from "#engine/assets/Prefab";
import { startHeadless } from "#engine/headless";
import { Item, type QoScrollView } from "#framework";
import { makeTestList } from "#test/list";

class BenchCell extends Item {
  override init(): void {}
}
registerComponent("BenchCell", BenchCell);

const CELL = 110;
/** Rounds are short and many, so that both lists of a round meet the same load of the machine. */
const STEPS = 1000;
const ROUNDS = 301;
/** These rounds don't count: while the code is still being optimised, the list that is measured first looks slower. */
const WARM_UP_ROUNDS = 200;

/** Whether a step of scrolling costs more in a long list than in a short one. */
export async function run(): Promise<void> {
  await startHeadless();
  const short = makeList(100);
  const long = makeList(5000);
  const ratios: number[] = [];
  for (let round = -WARM_UP_ROUNDS; round < ROUNDS; round++) {
    const ratio = timeOfStep(long) / timeOfStep(short);
    if (round >= 0) ratios.push(ratio);
  }
  const middle = ratios.sort((a, b) => a - b)[Math.floor(ROUNDS / 2)]!;
  console.log(`A step of scrolling, list of 5,000 against list of 100: ${middle.toFixed(2)} (aim: 1.2 at most)`);
}

function makeList(count: number): QoScrollView {
  const components = [{ class: "Box", width: CELL, height: CELL }, { class: "BenchCell" }];
  const list = makeTestList(new Prefab("cell", { components }, new Map()), 680, 480);
  list.init(Array.from({ length: count }, () => ({})));
  return list;
}

/** Up and down over the same stretch, so that both lists bind equally many cells. */
function timeOfStep(list: QoScrollView): number {
  const start = performance.now();
  for (let step = 0; step < STEPS; step++) {
    list.jump(0, Math.abs(((step * 12) % 2000) - 1000));
    list.refreshItem();
  }
  return (performance.now() - start) / STEPS;
}
