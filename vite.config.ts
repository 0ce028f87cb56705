import { join } from "node:path";
import { defineConfig } from "vite";
import { filesOf } from "./tools/browser/files";

const root = import.meta.dirname;

export default defineConfig({
  base: "./",
  publicDir: false,
  build: { target: "es2022", outDir: "dist", assetsInlineLimit: 0, chunkSizeWarningLimit: 2000 },
  server: { host: "127.0.0.1", watch: { ignored: ["build", "data", "dist"].map((name) => join(root, name, "**")) } },
  plugins: [
    {
      name: "bundles",
      // The built assets lie beside the page; `npm run build` copies them there.
      configureServer: ({ middlewares }) => void middlewares.use("/bundles", filesOf(join(root, "build/bundles"))),
    },
  ],
});
