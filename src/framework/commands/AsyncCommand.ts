import { CommandBase } from "./CommandBase";

/** A command that doesn't start again while it runs. */
export class AsyncCommand<P = unknown> extends CommandBase<P> {
  private _isExecuting = false;

  override canExecute(parameter: P): boolean {
    return !this._isExecuting && super.canExecute(parameter);
  }

  /** True once the action has finished, false when the command may not run. */
  override async execute(parameter: P): Promise<boolean> {
    if (!this.canExecute(parameter)) return false;
    this._isExecuting = true;
    try {
      this.raiseExecuteStateChanged();
      await this._execute(parameter);
      return true;
    } finally {
      this._isExecuting = false;
      this.raiseExecuteStateChanged();
    }
  }
}
