import { copyFileSync, existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { basename, join } from "node:path";
import type { Player } from "../state";
import { codeOf, DataFolderError } from "./DataFolderError";
import { NewerSaveError, type ParsedSave, parseSave, SAVE_VERSION, serializeSave } from "./format";

const SAVE_FILE = /^\d+\.json$/;
const ANY_FILE_OF_ROLE = /^\d+\.json/;

const warn = (text: string): void => console.warn(`[server] ${text}`);

/** The files of the players: one save per role, and the one before it as a fall-back. No save is ever deleted. */
export class SaveFolder {
  constructor(readonly path: string) {}

  /** Every player that can be read, one per account. Says what it had to repair or leave out. */
  readAll(): Player[] {
    const players = new Map<string, Player>();
    for (const role of this.roles(SAVE_FILE)) {
      const player = this.read(role);
      if (!player) continue;
      const older = players.get(player.account);
      if (!older) players.set(player.account, player);
      else {
        warn(
          `${this.fileOf(older.id)} and ${role}.json belong to one account. The first, which is the older hero, is ` +
            "played. To play the other, stop the game and move the first out of the folder.",
        );
      }
    }
    return [...players.values()];
  }

  /** Files that were set aside count too, so that a new role never takes the id of one that may come back. */
  highestRole(): number {
    return this.roles(ANY_FILE_OF_ROLE).at(-1) ?? 0;
  }

  /** The file is replaced as a whole, so that a crash leaves the old or the new one. */
  write(player: Player): void {
    const file = this.fileOf(player.id);
    mkdirSync(this.path, { recursive: true });
    writeFileSync(`${file}.new`, serializeSave(player), { flush: true });
    if (existsSync(file)) copyFileSync(file, `${file}.previous`);
    renameSync(`${file}.new`, file);
  }

  private read(role: number): Player | undefined {
    const file = this.fileOf(role);
    try {
      const save = parse(file, role);
      return typeof save === "string" ? this.recover(role, save) : this.upgrade(file, save);
    } catch (error) {
      throw new DataFolderError(`${file} can't be used (${codeOf(error)})`);
    }
  }

  private recover(role: number, damage: string): Player | undefined {
    const file = this.fileOf(role);
    const previous = `${file}.previous`;
    const fallback = existsSync(previous) ? parse(previous, role) : undefined;
    const aside = unusedName(`${file}.damaged`);
    const report = `${file} is damaged (${damage}) and was set aside as ${basename(aside)}.`;
    if (typeof fallback !== "object") {
      renameSync(file, aside);
      warn(`${report} There is no earlier save, so its account starts anew until a good ${role}.json is put back.`);
      return undefined;
    }
    copyFileSync(file, aside);
    copyFileSync(previous, file);
    warn(`${report} The save before it is used.`);
    return this.upgrade(file, fallback);
  }

  /** A save that reading has changed is written anew, and its original is kept. */
  private upgrade(file: string, { player, version, removedRows }: ParsedSave): Player {
    if (version === SAVE_VERSION && removedRows.length === 0) return player;
    const original = unusedName(`${file}.original`);
    copyFileSync(file, original);
    this.write(player);
    if (removedRows.length > 0) {
      warn(`${file} held things that the game no longer has (${removedRows.join(", ")}). See ${basename(original)}.`);
    }
    return player;
  }

  private roles(pattern: RegExp): number[] {
    const names = readdirSync(this.path).filter((name) => pattern.test(name));
    return names.map((name) => Number.parseInt(name, 10)).sort((a, b) => a - b);
  }

  private fileOf(role: number): string {
    return join(this.path, `${role}.json`);
  }
}

/** The save in a file, or what is damaged about it. Throws when the file may well be good but can't be read here. */
function parse(file: string, role: number): ParsedSave | string {
  const text = readFileSync(file, "utf8");
  try {
    return parseSave(text, role);
  } catch (error) {
    if (error instanceof NewerSaveError) throw error;
    // A syntax error quotes the text, which holds the account.
    return error instanceof SyntaxError ? "it is not valid JSON" : (error as Error).message;
  }
}

function unusedName(stem: string): string {
  let number = 1;
  while (existsSync(`${stem}-${number}`)) number++;
  return `${stem}-${number}`;
}
