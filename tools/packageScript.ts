import { readFileSync } from "node:fs";
import { join } from "node:path";
import { ROOT } from "./assets/paths";

/**
 * The script behind a command of an installed package, to be started with `process.execPath`. The files of
 * `node_modules/.bin` won't do: Windows runs them only through a shell.
 */
export function packageScript(name: string, command = name): string {
  const folder = join(ROOT, "node_modules", name);
  const { bin } = JSON.parse(readFileSync(join(folder, "package.json"), "utf8"));
  return join(folder, bin[command]);
}
