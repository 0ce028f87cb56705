import { readdirSync } from "node:fs";
import { buildAssets } from "#tools/assets/build";

await buildAssets({ log: () => {} });

// Every module beside this one measures something and prints it as a ratio, which holds on any machine.
const names = readdirSync(import.meta.dirname).filter((name) => name.endsWith(".ts") && name !== "main.ts");
// `npm run bench -- battle` runs only those that are named.
const wanted = process.argv.slice(2).map((name) => `${name}.ts`);
for (const name of names.sort().filter((name) => wanted.length === 0 || wanted.includes(name))) {
  const { run } = (await import(`./${name}`)) as { run(): Promise<void> };
  await run();
}
