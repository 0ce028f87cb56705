import { type Message, message } from "../messages";
import { Random } from "../random";
import type { Player } from "../state";
import type { Transaction } from "./Feature";
import { newPlayer } from "./newRole";
import { Refusal } from "./Refusal";
import { checkUnlocks } from "./unlocks";

/** The moment at which the test player is created. */
export const MORNING = new Date(2026, 4, 4, 8).getTime();

/** A transaction without a server. `told` collects its extra pushes. */
export function testTransaction(
  values: Partial<Player> = {},
  now = MORNING,
): Transaction & { readonly told: Message[] } {
  const role = { id: 100001, account: "test", name: "Ash", hero: 1001, created: MORNING };
  const random = new Random();
  random.seed(7);
  const told: Message[] = [];
  const tell: Transaction["push"] = (name, record) => told.push(message(name, record));
  const tx = { player: { ...newPlayer(role), ...values }, now, random, push: tell, afterReply: tell, told };
  checkUnlocks(tx);
  return tx;
}

/** The code with which `run` is refused; undefined when it goes through. */
export function codeOf(run: () => unknown): number | undefined {
  try {
    run();
  } catch (error) {
    if (error instanceof Refusal) return error.code;
    throw error;
  }
}
