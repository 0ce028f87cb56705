import { defineConfig } from "vitest/config";

/** For the bundle that `bench/balance.ts` makes of `goals.ts`. */
export default defineConfig({
  test: {
    include: ["build/balance/*.test.mjs"],
    env: { TZ: "Asia/Shanghai" },
    testTimeout: 60 * 60_000,
  },
});
