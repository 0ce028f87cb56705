import { defineConfig } from "vitest/config";

/** Runs that take minutes: `npm run soak`. */
export default defineConfig({
  test: {
    include: ["test/long/*.test.ts"],
    env: { TZ: "Asia/Shanghai" },
    testTimeout: 30 * 60_000,
    fileParallelism: false,
  },
});
