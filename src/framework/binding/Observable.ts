type Observer<T> = (value: T) => void;

/** A value that tells its observers when another one is assigned. Records and lists compare by identity. */
export class Observable<T> {
  private observers: readonly Observer<T>[] = [];

  constructor(private current: T) {}

  get value(): T {
    return this.current;
  }

  set value(next: T) {
    if (next === this.current) return;
    this.current = next;
    this.notify();
  }

  on(observer: Observer<T>): void {
    this.observers = [...this.observers, observer];
  }

  /** Removes every registration of `observer`. */
  off(observer: Observer<T>): void {
    this.observers = this.observers.filter((held) => held !== observer);
  }

  /** Changes to the observers during a pass count from the next one on. */
  notify(): void {
    const { observers } = this;
    for (let i = 0; i < observers.length; i++) observers[i]!(this.current);
  }
}
