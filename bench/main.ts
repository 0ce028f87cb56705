import { readdirSync } from "node:fs";

// Every module beside this one measures something and prints it as a ratio, which holds on any machine.
const names = readdirSync(import.meta.dirname).filter((name) => name.endsWith(".ts") && name !== "main.ts");
for (const name of names.sort()) {
  const { run } = (await import(`./${name}`)) as { run(): Promise<void> };
  await run();
}
