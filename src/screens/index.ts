// Loads every file of every screen, so that prefabs find their classes. Nothing is exported: import a class from its
// own file. Prefabs must not reach this file, because the asset build has no `import.meta.glob`.
// Every pattern begins with "./": one that begins with "**" matches nothing in a project folder such as "game (1)".
import.meta.glob(["./*/**/*.ts", "!./*/**/*.test.ts", "!./*/**/test*.ts"], { eager: true });
