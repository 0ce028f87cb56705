import { defineConfig, type Plugin } from "vite";

/**
 * PixiJS holds functions that write code at run time. `pixi.js/unsafe-eval` takes their place, but mini-game platforms
 * refuse a package that merely contains them.
 */
const noGeneratedCode: Plugin = {
  name: "no-generated-code",
  apply: "build",
  transform(code, id) {
    if (!id.includes("/pixi.js/") || !code.includes("new Function(")) return null;
    return { code: code.replaceAll("new Function(", "(() => { throw new Error('No code from text'); })("), map: null };
  },
};

/** `bundles/`, the built assets beside the page, comes from `tools/`: served while developing, copied into a build. */
export default defineConfig({
  base: "./",
  publicDir: false,
  build: { target: "es2022", assetsInlineLimit: 0, chunkSizeWarningLimit: 2000 },
  plugins: [noGeneratedCode],
});
