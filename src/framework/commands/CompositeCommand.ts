/*
 * Groups commands so that they can be tested and run as one. Children are held in order of
 * registration, without duplicates, and their state changes are passed on to the composite's own
 * subscribers.
 */
import { CommandBase } from "./CommandBase";

/** Runs its commands one after another. */
export class CompositeCommand<P = unknown> extends CommandBase<P> {
  private readonly _commands = new Set<CommandBase<P>>();

  constructor() {
    // The base class wants an action, but `execute` is overridden and never calls it.
    super(() => {});
  }

  registerCommand(command: CommandBase<P>): void {
    if (!command) {
      console.error("[CompositeCommand] 命令不能为空");
      return;
    }
    // As its own child it would call `canExecute` and `execute` without end.
    if (command === this) {
      console.error("[CompositeCommand] 不能添加自己为子命令");
      return;
    }
    if (this._commands.has(command)) {
      console.warn("[CompositeCommand] 命令已存在，无法重复添加");
      return;
    }
    this._commands.add(command);
    command.onExecuteStateChanged(this.raiseExecuteStateChanged);
    this.raiseExecuteStateChanged();
  }

  unregisterCommand(command: CommandBase<P>): void {
    if (!this._commands.delete(command)) {
      console.warn("[CompositeCommand] 命令不存在，无法注销");
      return;
    }
    command.offExecuteStateChanged(this.raiseExecuteStateChanged);
  }

  override canExecute(parameter: P): boolean {
    // True without children.
    return [...this._commands].every((command) => command.canExecute(parameter));
  }

  /** The results of all commands, a refusal included; a failure ends the run. */
  override async execute(parameter: P): Promise<unknown[]> {
    const results: unknown[] = [];
    // Each child decides for itself whether it runs, even when `canExecute` here is false. The
    // copy keeps the run unaffected by changes made during the waits.
    for (const command of [...this._commands]) results.push(await command.execute(parameter));
    return results;
  }
}
