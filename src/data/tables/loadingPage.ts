import { assets } from "../../engine";
import type { TableName } from "../rows";
import { JsonReader } from "./JsonReader";
import { TableReaderService } from "./TableReaderService";

/** The longest time in milliseconds for which the page could do nothing else while `work` went on. */
async function longestTask(work: () => Promise<unknown>): Promise<number> {
  const channel = new MessageChannel();
  let last = performance.now();
  let longest = 0;
  channel.port1.onmessage = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    channel.port2.postMessage(null);
  };
  channel.port2.postMessage(null);
  await new Promise((done) => setTimeout(done, 200));
  longest = 0;
  await work();
  await new Promise((done) => setTimeout(done, 50));
  channel.port1.close();
  return longest;
}

Object.assign(globalThis, {
  /** Reads a table for the first time. */
  async readTable(name: TableName): Promise<{ rows: number; longest: number }> {
    await assets.loadBundle("config");
    const tables = new TableReaderService({ TableReaderClass: JsonReader, bundleName: "config", pathPrefix: "" });
    let rows = 0;
    const longest = await longestTask(async () => {
      rows = (await tables.read(name)).length;
    });
    return { rows, longest };
  },
});
