/*
 * Gives labels, inputs, bars and nodes the common shape that `Binder` works with. `Binder`
 * compares `getValue` with the observable's value by identity before its first write, and before
 * each write of a two-way binding, so what a getter returns decides whether the widget is written.
 * The input adapters pass on the widget's own event; those that only show have an empty
 * `onChange`.
 */
import type { EditBox, GameNode, Label, Opacity, ProgressBar, Slider, Toggle } from "#engine";
import { NumberUnitConverter } from "../numbers/NumberUnitConverter";
import type { IUIAdapter } from "./Binder";

type Text = string | number | boolean | null | undefined;

/** Shows the text form of a value. */
export class LabelAdapter implements IUIAdapter<Text> {
  constructor(protected readonly label: Label) {}

  setValue(value: Text): void {
    // Only null and undefined become blank; 0 and false are shown as "0" and "false".
    this.label.text = String(value ?? "");
  }

  /**
   * Gives the text, never the original value: a number 5 differs from the label's "5" and is
   * written again, while an equal string is not.
   */
  getValue(): unknown {
    return this.label.text;
  }

  onChange(): void {}
}

/** Shows a number and leaves a label alone that already reads as that number. A blank label reads as 0. */
export class LabelNumberAdapter extends LabelAdapter {
  /**
   * A text that isn't a plain number reads as NaN, which equals nothing, so the first value is
   * written over it.
   */
  override getValue(): number {
    return Number(this.label.text);
  }
}

/** Shows a number with its unit. */
export class NumberUnitLabelAdapter extends LabelNumberAdapter {
  /**
   * `getValue` is inherited and doesn't undo the format: a text that `Number` can't read gives NaN
   * and counts as different.
   */
  override setValue(value: number): void {
    this.label.text = NumberUnitConverter.formatGeneral(value);
  }
}

/** Reports when the player has finished editing, not at each key. */
export class EditBoxAdapter implements IUIAdapter<string> {
  constructor(private readonly editBox: EditBox) {}

  setValue(value: string): void {
    this.editBox.text = value;
  }

  getValue(): string {
    return this.editBox.text;
  }

  onChange(report: (value: string) => void): void {
    // The text is read when the event fires, so the report carries the finished entry.
    this.editBox.ended.on(() => report(this.editBox.text));
  }
}

export class SliderAdapter implements IUIAdapter<number> {
  constructor(private readonly slider: Slider) {}

  setValue(value: number): void {
    this.slider.progress = value;
  }

  getValue(): number {
    return this.slider.progress;
  }

  /**
   * Reports the progress that the slider holds at the event, the same number `getValue` gives to
   * the comparison in `Binder`.
   */
  onChange(report: (value: number) => void): void {
    this.slider.slid.on(() => report(this.slider.progress));
  }
}

export class ToggleAdapter implements IUIAdapter<boolean> {
  constructor(private readonly toggle: Toggle) {}

  setValue(value: boolean): void {
    this.toggle.checked = value;
  }

  getValue(): boolean {
    return this.toggle.checked;
  }

  /**
   * Adds a listener and offers no way to take it off, so call it once per binding.
   */
  onChange(report: (value: boolean) => void): void {
    this.toggle.changed.on(() => report(this.toggle.checked));
  }
}

/** Shows a node while the value is true. */
export class ActiveAdapter implements IUIAdapter<boolean> {
  constructor(private readonly node: GameNode) {}

  /**
   * Works on the node's own switch, so other code that sets `active` on the same node competes
   * with the binding.
   */
  setValue(value: boolean): void {
    this.node.active = value;
  }

  getValue(): boolean {
    return this.node.active;
  }

  onChange(): void {}
}

/** 0 to 255. */
export class OpacityAdapter implements IUIAdapter<number> {
  constructor(private readonly opacity: Opacity) {}

  setValue(value: number): void {
    this.opacity.opacity = value;
  }

  getValue(): number {
    return this.opacity.opacity;
  }

  onChange(): void {}
}

/** 0 to 1. */
export class ProgressBarAdapter implements IUIAdapter<number> {
  /**
   * Private, so a subclass that needs the bar keeps a reference of its own, as `GlidingBarAdapter`
   * does.
   */
  constructor(private readonly bar: ProgressBar) {}

  setValue(value: number): void {
    this.bar.progress = value;
  }

  getValue(): number {
    return this.bar.progress;
  }

  onChange(): void {}
}
