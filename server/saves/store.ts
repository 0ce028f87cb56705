/*
 * Reads the numbered saves of a folder at the start, then keeps the players in memory and writes
 * changed ones back a second later. `put` fills `unsaved` and starts the timer, and `save` empties
 * the set role by role. The exit hook and `close` call the same `save`, which is synchronous and
 * so can finish while the process ends. Without a folder neither timer nor hook is set up.
 */
import { mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { FIRST_ID } from "../config";
import type { Player } from "../state";
import { parseSave, serializeSave } from "./format";

const SAVE_DELAY_MS = 1000;
/**
 * `100001.json.new` does not match, so its number becomes NaN and `load` passes over it.
 */
const FILE = /^(\d+)\.json$/;

/** The one owner of all players. With a folder they outlive the server, one file each. */
export class Store {
  private readonly players = new Map<number, Player>();
  private readonly roles = new Map<string, number>();
  private readonly unsaved = new Set<number>();
  private nextRole = FIRST_ID;
  private timer?: NodeJS.Timeout;

  constructor(private readonly folder?: string) {
    if (folder === undefined) return;
    mkdirSync(folder, { recursive: true });
    for (const file of readdirSync(folder)) this.load(join(folder, file), Number(FILE.exec(file)?.[1]));
    process.on("exit", this.save);
  }

  get(role: number): Player {
    const player = this.players.get(role);
    if (!player) throw new Error(`there is no role ${role}`);
    return player;
  }

  has(role: number): boolean {
    return this.players.has(role);
  }

  roleOf(account: string): number | undefined {
    return this.roles.get(account);
  }

  allRoles(): number[] {
    return [...this.players.keys()];
  }

  takeRoleId(): number {
    return this.nextRole++;
  }

  put(player: Player): void {
    this.players.set(player.id, player);
    this.roles.set(player.account, player.id);
    if (this.folder === undefined) return;
    this.unsaved.add(player.id);
    // Further changes do not restart a running timer, so a busy player can't put the save off.
    this.timer ??= setTimeout(this.save, SAVE_DELAY_MS);
  }

  clear(): void {
    this.players.clear();
    this.roles.clear();
    this.unsaved.clear();
    this.nextRole = FIRST_ID;
  }

  close(): void {
    this.save();
    process.off("exit", this.save);
  }

  /** A file is replaced as a whole, so that a crash leaves the old or the new one. */
  private readonly save = (): void => {
    clearTimeout(this.timer);
    this.timer = undefined;
    for (const role of this.unsaved) {
      // The folder is there whenever the loop has a role, since `put` marks none without one.
      const path = join(this.folder!, `${role}.json`);
      try {
        writeFileSync(`${path}.new`, serializeSave(this.get(role)));
        renameSync(`${path}.new`, path);
        // Unmarked only after the rename, so a role whose write failed is tried again by the next
        // save.
        this.unsaved.delete(role);
      } catch (error) {
        console.error(`[server] role ${role} could not be saved:`, error);
      }
    }
  };

  private load(path: string, role: number): void {
    if (!role) return;
    // Also the id of a file that can't be read is taken: nothing may overwrite it.
    this.nextRole = Math.max(this.nextRole, role + 1);
    try {
      const { player } = parseSave(readFileSync(path, "utf8"), role);
      this.players.set(role, player);
      this.roles.set(player.account, role);
    } catch {
      console.error(`[server] the file of role ${role} is damaged and stays as it is`);
    }
  }
}
