/*
 * Runs in a worker thread: compiles the prefabs one after another and sends a single message with
 * all trees and errors.
 */
import { parentPort } from "node:worker_threads";
import { compilePrefab } from "./compile";
import type { Children } from "./pieces";

type PrefabModule = { default: Children | (() => Children) };

/** Compiles the given prefabs and posts their trees and errors to the asset build. */
export async function postPrefabs(modules: Record<string, () => Promise<PrefabModule>>): Promise<void> {
  const trees: Record<string, object> = {};
  const errors: Record<string, string> = {};
  for (const [address, load] of Object.entries(modules)) {
    // Loading happens inside the `try` as well, so a module that fails on import costs only its
    // own address.
    try {
      trees[address] = compilePrefab((await load()).default, address);
    } catch (error) {
      errors[address] = error instanceof Error ? error.message : String(error);
    }
  }
  parentPort!.postMessage({ trees, errors });
}
