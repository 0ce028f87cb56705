/*
 * Checks the rules that keep observables and widgets from calling each other endlessly: equal
 * values are dropped, and each notifying pass works on a fixed list of observers. `FakeWidget`
 * stands in for a widget and records what the binding writes, so an echo would show up in `writes`
 * or `heard`.
 */
import { expect, test } from "vitest";
import { Binder, type IUIAdapter } from "./Binder";
import { Observable } from "./Observable";

class FakeWidget<T> implements IUIAdapter<T> {
  writes: T[] = [];
  report: (value: T) => void = () => {};
  constructor(public shown: T) {}
  setValue(value: T) {
    this.shown = value;
    this.writes.push(value);
    // Some widgets also report what code writes.
    this.report(value);
  }
  getValue() {
    return this.shown;
  }
  onChange(report: (value: T) => void) {
    this.report = report;
  }
}

test("observers hear of other values only, and a pass keeps the observers it began with", () => {
  const heard: string[] = [];
  const value = new Observable(1);
  const second = (now: number) => heard.push(`second ${now}`);
  value.on((now) => {
    heard.push(`first ${now}`);
    value.off(second);
    // Starts a pass within the pass. The inner one no longer has `second`; the outer one still
    // does and hands it the current value, 3 rather than 2.
    if (now === 2) value.value = 3;
  });
  value.on(second);
  value.value = 1;
  value.value = 2;
  expect(heard).toEqual(["first 2", "first 3", "second 3"]);
  // NaN differs from itself, so assigning it again notifies.
  const nothing = new Observable(Number.NaN);
  nothing.on(() => heard.push("again"));
  nothing.value = Number.NaN;
  expect(heard.at(-1)).toBe("again");
});

test("a two-way binding passes on what the player enters, without an echo", () => {
  const volume = new Observable(0.5);
  const slider = new FakeWidget(0.5);
  const heard: number[] = [];
  Binder.bindTwoWay(volume, slider);
  volume.on((value) => heard.push(value));
  slider.shown = 0.8;
  slider.report(0.8);
  // The observable already holds 0.8, so this repeat is dropped.
  slider.report(0.8);
  // The write makes the widget report 0.2 back, which equals the observable's value and ends
  // there.
  volume.value = 0.2;
  expect(heard).toEqual([0.8, 0.2]);
  expect(slider.writes).toEqual([0.2]);
});
