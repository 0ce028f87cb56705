/*
 * Uses a skip ticket while the connection is down and checks that the result and the ticket count
 * agree, whether the connection returns early or late.
 */
import { expect, test } from "vitest";
import { Context } from "#framework";
import { WebSocketService } from "#net";
import { startOnline } from "#test/online";
import { AdSkipService } from "./AdSkipService";

const TICKET = 110002;

test.each([
  ["in time spends the ticket", 1, true],
  ["too late keeps the ticket", 3, false],
])("a connection that is back %s", async (_, refuse, isSpent) => {
  const online = await startOnline();
  online.control.give({ rewards: [[TICKET, 1]] });
  await online.run();
  online.control.drop({ refuse });
  await online.run(0.1);
  const use = Context.requireService(AdSkipService).useSkipTicket();
  // Outlasts the five-second wait, after which the unsent request is withdrawn and the ticket
  // stays.
  await online.run(12, 0.25);
  expect(Context.requireService(WebSocketService).isRecovering).toBe(false);
  expect([await use, online.player.getSkipTicketCount()]).toEqual([isSpent, isSpent ? 0 : 1]);
});
