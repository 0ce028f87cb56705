type StateListener = (parameter?: unknown) => void;

/** An action with a test of whether it may run now, which notifies subscribers when that may have changed. */
export class CommandBase<P = unknown, R = unknown> {
  private readonly _canExecuteChangedHandlers = new Set<StateListener>();

  constructor(
    protected readonly _execute: (parameter: P) => R,
    protected readonly _canExecute: (parameter: P) => boolean = () => true,
  ) {}

  canExecute(parameter: P): boolean {
    return this._canExecute(parameter);
  }

  /** Gives nothing when the command may not run. */
  execute(parameter: P): unknown {
    return this.canExecute(parameter) ? this._execute(parameter) : undefined;
  }

  onExecuteStateChanged(listener: StateListener): void {
    this._canExecuteChangedHandlers.add(listener);
  }

  offExecuteStateChanged(listener: StateListener): void {
    this._canExecuteChangedHandlers.delete(listener);
  }

  /** Bound, so that one command can subscribe it to another. */
  readonly raiseExecuteStateChanged = (parameter?: unknown): void => {
    for (const listener of [...this._canExecuteChangedHandlers]) listener(parameter);
  };
}

export class SimpleCommand<P = unknown, R = unknown> extends CommandBase<P, R> {}
