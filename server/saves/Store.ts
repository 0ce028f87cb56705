/*
 * Keeps the players in memory, found by role id or through their account, and writes the changed
 * ones to the save folder a moment later. `put` marks a role in `unsaved` and starts the shared
 * timer; `save` takes a role off that set once it is written, while a failed one stays and starts
 * the timer again. `close` tries a last time and throws for whatever is still marked.
 */
import { FIRST_ID } from "../config";
import type { Player } from "../state";
import { codeOf, DataFolderError } from "./DataFolderError";
import type { SaveFolder } from "./SaveFolder";

const SAVE_DELAY_MS = 1000;

/** The one owner of all players. With a folder they outlive the server, one file each. */
export class Store {
  private readonly players = new Map<number, Player>();
  private readonly roles = new Map<string, number>();
  private readonly unsaved = new Set<number>();
  private nextRole = FIRST_ID;
  private timer?: NodeJS.Timeout;

  /** The roles whose last save failed, so that a lasting failure is reported once. */
  private readonly failing = new Set<number>();

  constructor(private readonly folder?: SaveFolder) {
    if (!folder) return;
    for (const player of folder.readAll()) this.index(player);
    // With a highest role of 100005 and a lower FIRST_ID the next new role is 100006, so no id in
    // the folder is given out twice.
    this.nextRole = Math.max(FIRST_ID, folder.highestRole() + 1);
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
    this.index(player);
    if (!this.folder) return;
    this.unsaved.add(player.id);
    this.saveSoon();
  }

  clear(): void {
    this.players.clear();
    this.roles.clear();
    this.unsaved.clear();
    this.nextRole = FIRST_ID;
  }

  /** Saves for the last time; throws when a player is left unsaved. */
  close(): void {
    this.save();
    // A failed write in `save` has just started the timer again; left running, it would write
    // after the close.
    clearTimeout(this.timer);
    process.off("exit", this.save);
    if (this.unsaved.size === 0) return;
    const roles = [...this.unsaved].join(", ");
    throw new DataFolderError(
      `The latest progress of role ${roles} is lost: it can't be saved in ${this.folder?.path}`,
    );
  }

  private index(player: Player): void {
    this.players.set(player.id, player);
    this.roles.set(player.account, player.id);
  }

  private saveSoon(): void {
    // A running timer is kept, so changes within the same second share one save and none puts it
    // off.
    this.timer ??= setTimeout(this.save, SAVE_DELAY_MS);
  }

  private readonly save = (): void => {
    clearTimeout(this.timer);
    this.timer = undefined;
    for (const role of this.unsaved) {
      try {
        this.folder?.write(this.get(role));
        this.unsaved.delete(role);
        if (this.failing.delete(role)) console.warn(`[server] Role ${role} is saved again.`);
      } catch (error) {
        if (!this.failing.has(role))
          console.error(`[server] Role ${role} could not be saved (${codeOf(error)}). Retrying.`);
        this.failing.add(role);
        this.saveSoon();
      }
    }
  };
}
