import type { Observable } from "./Observable";

/** Joins one widget to a value. */
export interface IUIAdapter<T> {
  setValue(value: T): void;
  getValue(): unknown;
  /** `report` gets the widget's value whenever the player changes it. Widgets that only show never call it. */
  onChange(report: (value: T) => void): void;
}

/**
 * Ties observables to widgets. A binding lasts as long as its observable, so observables belong to the screen whose
 * widgets they feed.
 */
export class Binder {
  static bind<T>(observable: Observable<T>, adapter: IUIAdapter<NoInfer<T>>): void {
    Binder.showFirst(observable, adapter);
    observable.on((value) => adapter.setValue(value));
  }

  /** Shows the value and takes back what the player enters. Both ends compare, so that a change doesn't echo. */
  static bindTwoWay<T>(observable: Observable<T>, adapter: IUIAdapter<NoInfer<T>>): void {
    Binder.showFirst(observable, adapter);
    observable.on((value) => {
      if (adapter.getValue() !== value) adapter.setValue(value);
    });
    adapter.onChange((value) => {
      if (observable.value !== value) observable.value = value;
    });
  }

  private static showFirst<T>(observable: Observable<T>, adapter: IUIAdapter<T>): void {
    if (adapter.getValue() !== observable.value) adapter.setValue(observable.value);
  }
}
