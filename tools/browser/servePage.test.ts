/*
 * Puts the deny list of `privateFiles` to Vite's own check, for project folders whose names
 * contain glob characters. `src/data/index.ts` must stay allowed, which shows that only the `data`
 * folder at the root is closed, not others of that name.
 */
import { resolve } from "node:path";
import { isFileLoadingAllowed, normalizePath, resolveConfig } from "vite";
import { expect, test } from "vitest";
import { privateFiles } from "./servePage";

test.each(["/home/game", "/home/game (1)", "/home/{a,b}+[c]"])(
  "in %s sources are served, saves are not",
  async (folder) => {
    const root = normalizePath(resolve(folder));
    const fs = { allow: [root], deny: privateFiles(`${root}/data`) };
    const config = await resolveConfig({ configFile: false, server: { fs } }, "serve");
    const files = ["src/data/index.ts", "data/100001.json", "data/100001.json.previous"];
    expect(
      files.map((file) => isFileLoadingAllowed({ ...config.environments.client, ...config }, `${root}/${file}`)),
    ).toEqual([true, false, false]);
  },
);
