import type { Component, GameNode, Signal } from "#engine";
import type { SpriteFrame } from "#engine/assets/pictures";
import type { AssetReference, Bind, Method } from "./pieces";

/** What an element of a component class takes: its settable fields, and `bind`. */
export type Attributes<Type extends Component> = {
  [Key in SettableKeys<Type>]?: Value<Type[Key]>;
} & {
  /** The field, or fields, of another component that this one fills. */
  bind?: Bind<Type>;
  /** `<Label>确认</Label>` is the same as `<Label text="确认" />`. */
  children?: Type extends { text: string } ? string | number | readonly (string | number)[] : never;
};

type SettableKeys<Type> = {
  [Key in keyof Type]-?: Key extends `_${string}`
    ? never
    : NonNullable<Type[Key]> extends ((...args: never[]) => unknown) | Signal<never>
      ? never
      : Same<{ [K in Key]: Type[K] }, { -readonly [K in Key]: Type[K] }> extends true
        ? Key
        : never;
}[keyof Type];

type Same<A, B> = (<T>() => T extends A ? 1 : 2) extends <T>() => T extends B ? 1 : 2 ? true : false;

/** How a field's value is written in JSX. Node and component fields are filled by `bind` on the target instead. */
type Value<Type> = Type extends string | number | boolean | null | undefined
  ? Type
  : Type extends GameNode | Component
    ? never
    : Type extends SpriteFrame
      ? AssetReference<"spriteFrame">
      : Type extends readonly { method: string }[]
        ? Method | readonly Method[]
        : Type extends readonly (infer Entry)[]
          ? readonly Value<Entry>[]
          : Type extends Readonly<Record<string, SpriteFrame>>
            ? Readonly<Record<string, AssetReference<"spriteFrame">>>
            : Type | AssetReference;
