import { runHeadless } from "./headless/runHeadless";

/** A headless player goes through the first stages, with adverts and without. The run fails where a goal is missed. */
export function run(): Promise<void> {
  return runHeadless("bench/balance/goals.ts");
}
