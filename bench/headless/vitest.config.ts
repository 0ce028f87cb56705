import { defineConfig } from "vitest/config";

/** For the bundles that `runHeadless.ts` makes. */
export default defineConfig({
  test: {
    include: ["build/bench/*.test.mjs"],
    env: { TZ: "Asia/Shanghai" },
    testTimeout: 60 * 60_000,
  },
});
