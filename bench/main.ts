import { readdirSync } from "node:fs";
import { basename } from "node:path";
import { buildAssets } from "#tools/assets/build";

// Every module beside this one measures something and prints it as a ratio, which holds on any machine.
const names = readdirSync(import.meta.dirname)
  .filter((file) => file.endsWith(".ts") && file !== "main.ts")
  .map((file) => basename(file, ".ts"))
  .sort();

// `npm run bench -- battle` runs only those that are named.
const wanted = process.argv.slice(2);
const unknown = wanted.filter((name) => !names.includes(name));
if (unknown.length > 0) {
  console.error(`There is no benchmark named ${unknown.join(" or ")}. The names are: ${names.join(", ")}.`);
  process.exit(1);
}

await buildAssets({ log: () => {} });
for (const name of wanted.length > 0 ? wanted : names) {
  const { run } = (await import(`./${name}.ts`)) as { run(): Promise<void> };
  await run();
}
