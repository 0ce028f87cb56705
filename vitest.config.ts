import { defineConfig } from "vitest/config";

export default defineConfig({
  test: {
    // Many tests provoke warnings on purpose.
    silent: "passed-only",
    execArgv: ["--disable-warning=ExperimentalWarning"],
    // Slower tests are listed by name.
    slowTestThreshold: 10_000,
    projects: [
      {
        extends: true,
        test: {
          name: "unit",
          include: ["{src,server,tools,assets}/**/*.test.{ts,tsx}"],
          env: { TZ: "Asia/Shanghai" },
          // Also on a busy machine.
          testTimeout: 30_000,
        },
      },
      {
        extends: true,
        test: {
          name: "browser",
          include: ["test/browser/**/*.test.ts"],
          globalSetup: "test/browser/setup.ts",
          testTimeout: 180_000,
          hookTimeout: 120_000,
          fileParallelism: false,
        },
      },
    ],
  },
});
