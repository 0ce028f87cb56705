import { mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { connect } from "node:net";
import { join } from "node:path";
import { LOOPBACK } from "../config";
import { codeOf, DataFolderError } from "./DataFolderError";

interface Owner {
  readonly pid: number;
  readonly port: number;
  /** Where its game is played. */
  readonly page?: string;
}

/** Gives a data folder to one server at a time. */
export class FolderLock {
  private constructor(
    private readonly file: string,
    private readonly owner: Owner,
  ) {}

  /** Takes over the lock of a server that was killed. @param port where this server already listens */
  static async acquire(folder: string, port: number): Promise<FolderLock> {
    const file = join(folder, "lock");
    const owner = { pid: process.pid, port };
    try {
      mkdirSync(folder, { recursive: true });
      while (!create(file, owner)) {
        const other = ownerOf(file);
        if (other && other.port !== port && (await isRunning(other))) {
          const where = other.page ? `at ${other.page}` : `on port ${other.port}`;
          throw new DataFolderError(
            `The game already runs ${where} (process ${other.pid}), with the saves in ${folder}`,
          );
        }
        // Another server may have taken it over during the wait.
        if (ownerOf(file)?.pid === other?.pid) rmSync(file, { force: true });
      }
    } catch (error) {
      if (error instanceof DataFolderError) throw error;
      throw new DataFolderError(`Nothing can be saved in ${folder} (${codeOf(error)})`);
    }
    return new FolderLock(file, owner);
  }

  setPage(page: string): void {
    writeFileSync(this.file, JSON.stringify({ ...this.owner, page }));
  }

  release(): void {
    try {
      if (ownerOf(this.file)?.port === this.owner.port) rmSync(this.file);
    } catch {
      // The next server recognises a lock that was left behind.
    }
  }
}

function create(file: string, owner: Owner): boolean {
  try {
    writeFileSync(file, JSON.stringify(owner), { flag: "wx" });
    return true;
  } catch (error) {
    if (codeOf(error) === "EEXIST") return false;
    throw error;
  }
}

function ownerOf(file: string): Owner | undefined {
  try {
    const owner = JSON.parse(readFileSync(file, "utf8")) as Owner;
    return owner.pid > 0 && owner.port > 0 ? owner : undefined;
  } catch {
    return undefined;
  }
}

/** Process ids are reused, so the port has to answer too. That of a suspended process still does. */
async function isRunning({ pid, port }: Owner): Promise<boolean> {
  try {
    process.kill(pid, 0);
  } catch (error) {
    if (codeOf(error) !== "EPERM") return false;
  }
  const socket = connect(port, LOOPBACK);
  return new Promise<boolean>((resolve) => {
    socket.once("connect", () => resolve(true)).once("error", () => resolve(false));
  }).finally(() => socket.destroy());
}
