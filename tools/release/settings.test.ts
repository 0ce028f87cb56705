/*
 * Checks that a setting that is absent only gives a line of text, while one that is present but
 * unusable throws.
 */
import { expect, test } from "vitest";
import { completeSettings, describeMissing, SettingError } from "./settings";

const UPDATE_PRIVATE_KEY = "07".repeat(32);

test("a build names exactly the settings that it lacks, in one line", () => {
  const line = describeMissing(completeSettings({ VITE_CLIENT_SALT: "salt", UPDATE_PRIVATE_KEY }))!;
  expect(line).toMatch(/^Built without VITE_CLIENT_API_HOST, VITE_UPDATE_URL, VITE_WECHAT.*127\.0\.0\.1\.$/);
  // The names come from the message itself, so one that it left out would stay unset here and fail
  // the next check. `VITE_UPDATE_KEY` is not among them, as it was derived from the private key.
  const others = Object.fromEntries(line.match(/VITE_\w+/g)!.map((name) => [name, "set"]));
  expect(describeMissing({ ...others, VITE_CLIENT_SALT: "salt", VITE_UPDATE_KEY: "key" })).toBeNull();
});

test.each([
  { UPDATE_PRIVATE_KEY, VITE_UPDATE_KEY: completeSettings({ UPDATE_PRIVATE_KEY: "08".repeat(32) }).VITE_UPDATE_KEY },
  { UPDATE_PRIVATE_KEY: "secret" },
  { VITE_UPDATE_KEY: "to do" },
  { VITE_UPDATE_KEY: "00".repeat(32) },
  { UPDATE_VERSION: "1.2.0" },
  { VITE_UPDATE_URL: "http://updates.test" },
])("settings with which no update could arrive stop the build: %j", (settings) => {
  expect(() => completeSettings(settings)).toThrow(SettingError);
});
