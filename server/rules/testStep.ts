import { Chance } from "../chance";
import { type Message, message } from "../messages";
import type { Player } from "../state";
import type { Step } from "./Feature";
import { newPlayer } from "./newRole";
import { checkUnlocks } from "./unlocks";

/** A morning in the life of a hero who was made just then. */
export const MORNING = new Date(2026, 4, 4, 8).getTime();

/** A step of play outside of any server: its player is the one that the rules change. */
export function testStep(values: Partial<Player> = {}, now = MORNING): Step & { readonly told: Message[] } {
  const role = { id: 100001, account: "test", name: "Ash", hero: 1001, created: MORNING };
  const chance = new Chance();
  chance.seed(7);
  const told: Message[] = [];
  const tell: Step["push"] = (name, record) => told.push(message(name, record));
  const step = { player: { ...newPlayer(role), ...values }, now, chance, push: tell, afterReply: tell, told };
  checkUnlocks(step);
  return step;
}
