/*
 * Checks the guard of `AsyncCommand` against overlapping runs and the way `CompositeCommand` deals
 * with order, refusals and state changes.
 */
import { expect, test, vi } from "vitest";
import { AsyncCommand } from "./AsyncCommand";
import { SimpleCommand } from "./CommandBase";
import { CompositeCommand } from "./CompositeCommand";

test("an asynchronous command runs once at a time and is free again after a failure", async () => {
  let fail = (_: Error) => {};
  const command = new AsyncCommand(() => new Promise((_, reject) => (fail = reject)));
  const changed = vi.fn();
  command.onExecuteStateChanged(changed);
  // Runs up to its first wait at once, so the command is busy and `fail` holds the real reject
  // before the next line.
  const run = command.execute(1);
  expect(await command.execute(2)).toBe(false);
  fail(new Error("refused"));
  await expect(run).rejects.toThrow("refused");
  // Once at the start and once at the end of the first run; the refused call raises nothing.
  expect(changed).toHaveBeenCalledTimes(2);
  expect(command.canExecute(1)).toBe(true);
});

test("a composite runs its commands in order, passes on their changes, and forgets those taken out", async () => {
  const composite = new CompositeCommand<number>();
  const double = new SimpleCommand((n: number) => n * 2);
  const never = new SimpleCommand(
    (n: number) => n,
    () => false,
  );
  composite.registerCommand(double);
  composite.registerCommand(never);
  expect(composite.canExecute(4)).toBe(false);
  // The composite runs although `canExecute` was false: the refusing command merely leaves
  // undefined in its place.
  expect(await composite.execute(4)).toEqual([8, undefined]);
  const changed = vi.fn();
  composite.onExecuteStateChanged(changed);
  never.raiseExecuteStateChanged("why");
  expect(changed).toHaveBeenCalledWith("why");
  composite.unregisterCommand(never);
  never.raiseExecuteStateChanged();
  // Still the one call from before: the composite no longer listens to `never`.
  expect(changed).toHaveBeenCalledTimes(1);
});
