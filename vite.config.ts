import { defineConfig } from "vite";

/** `bundles/`, the built assets beside the page, comes from `tools/`: served while developing, copied into a build. */
export default defineConfig({
  base: "./",
  publicDir: false,
  build: { target: "es2022", outDir: "dist", assetsInlineLimit: 0, chunkSizeWarningLimit: 2000 },
});
