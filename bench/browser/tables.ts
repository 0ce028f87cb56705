import { JsonReader, type TableName, TableReaderService } from "#data";
import { assets } from "#engine";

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

/**
 * Reads a table for the first time. Gives the longest task in milliseconds. The file is here already: a browser under
 * test also decodes whatever comes over the network for its tools, which no player's browser does.
 */
async function readTable(name: TableName): Promise<number> {
  await assets.loadBundle("config");
  const file = await (await fetch(`bundles/config/${name}.json`)).blob();
  globalThis.fetch = async () => new Response(file);
  const tables = new TableReaderService({ TableReaderClass: JsonReader, bundleName: "config", pathPrefix: "" });
  return longestTask(() => tables.read(name));
}

Object.assign(globalThis, { readTable });
