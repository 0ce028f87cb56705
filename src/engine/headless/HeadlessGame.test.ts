import { expect, test } from "vitest";
import { Component, clock, engine, GameNode, scenes, timers } from "..";
import { startHeadless } from ".";

test("a step passes the time, fires timers in their order, then runs the frame around continuations", async () => {
  const game = await startHeadless({ nowMs: 5000 });
  const log: string[] = [];
  class Watcher extends Component {
    override update(): void {
      log.push("update");
    }
  }
  scenes.root!.put(Watcher);
  engine.opened.once(() => {
    log.push("opened");
    Promise.resolve().then(() => log.push("continued"));
  });
  timers.after(12, () => log.push(`later ${clock.now()}`));
  timers.after(4, () => {
    log.push(`early ${clock.now()}`);
    timers.after(0, () => log.push(`nested ${clock.now()}`));
  });

  await game.step(0.016);

  expect(log).toEqual(["early 5004", "nested 5004", "later 5012", "opened", "continued", "update"]);
  expect(clock.now()).toBe(5016);
});

test("an error in a hook rejects the step once, and the game goes on", async () => {
  const game = await startHeadless();
  class Faulty extends Component {
    override start(): void {
      throw new Error("broken start");
    }
  }
  scenes.root!.put(Faulty);
  await expect(game.step()).rejects.toThrow("broken start");
  await game.run(1);
  expect(game.errors).toHaveLength(1);
  expect(scenes.at("UI")).toBeInstanceOf(GameNode);
});
