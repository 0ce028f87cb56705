import type { Reporter, TestModule } from "vitest/node";

export interface Count {
  passed: number;
  failed: number;
}

/** Tells the parent process how many tests passed and failed. An error outside of any test counts as one failure. */
export default class CountReporter implements Reporter {
  onTestRunEnd(modules: readonly TestModule[], errors: readonly unknown[]): void {
    const count: Count = { passed: 0, failed: errors.length };
    for (const module of modules) {
      for (const suite of [module, ...module.children.allSuites()]) count.failed += suite.errors().length;
      for (const test of module.children.allTests()) {
        const { state } = test.result();
        if (state === "passed" || state === "failed") count[state]++;
      }
    }
    process.send?.(count);
  }
}
