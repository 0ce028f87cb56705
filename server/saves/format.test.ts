/*
 * Turns saves into players and checks the result: an old fixture that must still play, defaults
 * for fields that a save lacks, references to table rows that are gone, and texts that must be
 * refused. `fixture` gives a fresh copy at each call, so a test may change it freely before
 * `parse` turns it back into text.
 */
import { copyFileSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { allSent } from "../changes";
import { startServer } from "../main";
import { BURST, TestClient } from "../testClient";
import { listOf, withDefaults } from "./defaults";
import { NewerSaveError, parseSave, SAVE_VERSION, serializeSave } from "./format";

/** Written by the first version of the server. Never regenerate it. */
const FIXTURE = new URL("./version1.fixture.json", import.meta.url);
const ROLE = 100001;
const fixture = () => JSON.parse(readFileSync(FIXTURE, "utf8"));
const parse = (save: object) => parseSave(JSON.stringify(save), ROLE);

test("a save of the first version logs in and plays", async () => {
  const data = mkdtempSync(join(tmpdir(), "players-"));
  copyFileSync(FIXTURE, join(data, `${ROLE}.json`));
  const server = await startServer({ port: 0, data });
  const client = await TestClient.play(server.port, "ash");

  for (const name of BURST) expect(await client.ask(name, {})).toMatchObject({ name, error: 0 });
  expect((await client.ask("equip_appearance_info", {})).record.wear_list).toEqual([507001]);
  expect((await client.ask("player_lv_up", { type: 1 })).record.lv).toBe(13);
  expect((await client.ask("enter_scene", {})).record.main_stage_id).toBe(20);
  await server.stop();

  const written = parseSave(readFileSync(join(data, `${ROLE}.json`), "utf8"), ROLE);
  // Level 13 shows that the file was written after the level-up, and its version that the old save
  // now has the current format.
  expect(written).toMatchObject({ version: SAVE_VERSION, removedRows: [], player: { lv: 13 } });
  expect(parseSave(serializeSave(written.player), ROLE)).toEqual(written);
  rmSync(data, { recursive: true });
});

test("a new field gets its default at any depth, and a map by id is left as it is", () => {
  // The key 7 is an id, so its 30 is not filled into the empty map. The entry with id 3 lacks
  // `inner` and gets the empty list, and `{ a: 1 }` gets its `b: 5` from the inner `listOf`.
  const defaults = { top: 1, map: { 7: 30 }, nested: { list: listOf({ id: 0, inner: listOf({ a: 0, b: 5 }) }) } };
  const saved = { map: {}, nested: { list: [{ id: 3 }, { id: 4, inner: [{ a: 1 }] }] }, optional: 2 };
  expect(withDefaults(saved, defaults)).toEqual({
    top: 1,
    map: {},
    optional: 2,
    nested: {
      list: [
        { id: 3, inner: [] },
        { id: 4, inner: [{ a: 1, b: 5 }] },
      ],
    },
  });
});

test("what refers to a removed table row is dropped and reported, and the rest still works", () => {
  const save = fixture();
  save.equips[0].base_id = 299999;
  save.runes[0].rare[0].id = 9;
  save.relics = [{ base_id: 499999, status: 2 }];
  save.talents[499999] = 1;
  save.inlaid[1] = 399999;
  save.wings[1] = 99999;
  const { player, removedRows } = parse(save);

  // Six changes give six rows: a worn piece that is gone drops out of `worn` without a row of its
  // own.
  expect(removedRows).toHaveLength(6);
  expect(player).toMatchObject({ equips: [{ id: 100004 }], relics: [], runes: [{ rare: [] }] });
  expect([player.worn, player.inlaid, player.talents]).toEqual([{}, {}, { 400000: 1 }]);
  expect(() => allSent(player, player.created)).not.toThrow();
});

// Each change is laid over the fixture, so it alone causes the error: another id, null for a list,
// a text where a nested number belongs, or a version that is too high.
test.each([
  [{ id: 100002 }, TypeError],
  [{ equips: null }, TypeError],
  [{ arena: { area: "1" } }, TypeError],
  [{ version: SAVE_VERSION + 1 }, NewerSaveError],
])("a save with %j is not read", (change, error) => {
  expect(() => parse({ ...fixture(), ...change })).toThrow(error);
});
