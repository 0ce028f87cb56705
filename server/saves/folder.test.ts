/*
 * Starts real servers one after another on a temporary data folder and checks what they leave in
 * it and which lines they log. Each test gets a folder of its own, and `play` is one full run of
 * start, log-in and stop, so calling it repeatedly acts out restarts. Between or during the runs
 * the tests damage or block files.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type GameServer, startServer } from "../main";
import type { Player } from "../state";
import { TestClient } from "../testClient";

let data: string;
let lines: string[];

beforeEach(() => {
  data = mkdtempSync(join(tmpdir(), "players-"));
  lines = [];
  // Warnings and errors are caught instead of printed, so a test can state the exact lines, and an
  // empty list stands for a quiet run.
  for (const level of ["warn", "error"] as const) {
    vi.spyOn(console, level).mockImplementation((line) => void lines.push(line));
  }
});
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(data, { recursive: true });
});

const start = () => startServer({ port: 0, data });
const file = (name: string) => join(data, name);
const give = (server: GameServer, diamonds: number) =>
  server.control.give({ account: "ash", rewards: [[2, diamonds]] });

/** Starts the server, plays and stops. Returns the player as it was saved. */
async function play(diamonds = 0): Promise<Player> {
  const server = await start();
  await TestClient.play(server.port, "ash");
  if (diamonds > 0) give(server, diamonds);
  await server.stop();
  return server.control.player({ account: "ash" }) as Player;
}

test("a player and the session outlive the server", async () => {
  const first = await start();
  const client = await TestClient.play(first.port, "ash");
  give(first, 100);
  await first.stop();

  const second = await start();
  const back = await TestClient.connect(second.port);
  // The second server knows the token only from the folder, so a `ret` of 1 shows that the session
  // was saved along with the player.
  expect((await back.ask("reconnect", { player_id: client.role, reconnect_token: client.token })).record.ret).toBe(1);
  expect(second.control.player({ account: "ash" })).toMatchObject({ resources: { 2: 100 } });
  await second.stop();
  expect(lines).toEqual([]);
});

test("a folder has one server at a time, and a lock that was left behind is taken over", async () => {
  const first = await start();
  first.setPageAddress("http://127.0.0.1:5173/");
  await expect(start()).rejects.toThrow("already runs at http://127.0.0.1:5173/");
  const lock = readFileSync(file("lock"));
  await first.stop();

  // Neither a copy of a real lock nor an empty one may block the next start, and the stop has to
  // remove the lock again.
  for (const leftBehind of [lock, ""]) {
    writeFileSync(file("lock"), leftBehind);
    await (await start()).stop();
    expect(readdirSync(data)).toEqual([]);
  }
});

test("a damaged save is set aside, and the one before it is played", async () => {
  await play(100);
  // Two runs make sure that there is a save before the last one. It holds at least the 100
  // diamonds of the first run, while the 5 of the second may be missing, hence the lower bound.
  await play(5);
  writeFileSync(file("100001.json"), '{"id":1000');
  const player = await play();
  expect(player.id).toBe(100001);
  expect(player.resources[2]).toBeGreaterThanOrEqual(100);
  expect(readFileSync(file("100001.json.damaged-1"), "utf8")).toBe('{"id":1000');
  expect(lines).toEqual([expect.stringMatching(/100001.json is damaged.*before it is used/)]);
});

test("without a fall-back the account starts anew, and putting the good file back brings the hero back", async () => {
  await play(100);
  const good = readFileSync(file("100001.json"));
  for (const name of ["100001.json", "100001.json.previous"]) writeFileSync(file(name), "");
  // The unreadable file still occupies 100001, so the new hero gets the next id.
  expect((await play(1)).id).toBe(100002);

  writeFileSync(file("100001.json"), good);
  // Two files now name the account `ash`: the restored 100001 wins, and the file of 100002 stays
  // in the folder.
  expect(await play()).toMatchObject({ id: 100001, resources: { 2: 100 } });
  expect(lines).toEqual([expect.stringContaining("starts anew"), expect.stringContaining("belong to one account")]);
  expect(readdirSync(data)).toContain("100002.json");
});

test("the server does not start on a folder that it can't write, or on the save of a later version", async () => {
  writeFileSync(file("100001.json"), '{"version":999}');
  // A path below a plain file can't be created, whatever rights the user has.
  await expect(startServer({ port: 0, data: file("100001.json/x") })).rejects.toThrow("Nothing can be saved");
  await expect(start()).rejects.toThrow("its version is 999");
  expect(readdirSync(data)).toEqual(["100001.json"]);
});

test("a failed save is tried again, and reported when it still fails at the end", async () => {
  const obstacle = file("100001.json.new");
  const server = await start();
  // A folder under the name of the temporary file makes the write fail until it is removed.
  mkdirSync(obstacle);
  await TestClient.play(server.port, "ash");
  await vi.waitFor(() => expect(lines).toEqual([expect.stringContaining("could not be saved")]), 10_000);
  rmSync(obstacle, { recursive: true });
  await vi.waitFor(() => expect(readdirSync(data)).toContain("100001.json"), 10_000);

  mkdirSync(obstacle);
  give(server, 1);
  await expect(server.stop()).rejects.toThrow("role 100001");
}, 30_000);
