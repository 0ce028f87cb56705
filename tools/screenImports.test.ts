/*
 * Copies the real screen index into a throwaway project whose folder name has brackets or Chinese
 * characters, lets Vite transform it there, and reads from the generated code which files of the
 * `gem` folder it imports. Of the three empty files only the view may turn up.
 */
import { mkdtempSync, readFileSync, realpathSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { createServer } from "vite";
import { expect, onTestFinished, test } from "vitest";
import { ROOT } from "./assets/paths";
import { writeInto } from "./release/folders";

const INDEX = "src/screens/index.ts";

test.each(["game (1)", "game [2]", "人间余火"])(
  "in a folder named %s the screens load without their tests",
  async (name) => {
    const parent = realpathSync.native(mkdtempSync(join(tmpdir(), "ember-folder-")));
    onTestFinished(() => rmSync(parent, { recursive: true }));
    const root = join(parent, name);
    writeInto(root, INDEX, readFileSync(join(ROOT, INDEX)));
    for (const file of ["GemView.ts", "gem.test.ts", "testGems.ts"]) writeInto(root, `src/screens/gem/${file}`, "");

    const server = await createServer({ root, server: { ws: false, watch: null, preTransformRequests: false } });
    const index = await server.transformRequest(`/${INDEX}`).finally(() => server.close());
    // Without a result or a match the set is empty, so importing nothing fails too.
    expect(new Set(index?.code.match(/(?<=gem\/)[\w.]+/g))).toEqual(new Set(["GemView.ts"]));
  },
);
