/**
 * What each screen takes when it opens, by its name in `ViewKeys`. A view adds its own entry in its own file:
 *
 * ```ts
 * declare module "#framework" {
 *   interface ScreenParams {
 *     MailDesView: MailDesParam;
 *   }
 * }
 * ```
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the views
export interface ScreenParams {}

/** A screen without an entry in `ScreenParams` takes nothing. */
export type ParamOf<Name> = Name extends keyof ScreenParams ? ScreenParams[Name] : Record<string, never>;

/** The parameter may be left out when it has no required field. */
export type ParamArgs<Param> = Record<never, never> extends Param ? [param?: Param] : [param: Param];

/** Names a screen: its prefab and the bundle that holds it. Keys are compared by identity; `ViewKeys` has them all. */
export class UIKey<Param = unknown> {
  /** Only for the compiler. */
  declare readonly param?: Param;

  constructor(
    readonly path: string,
    readonly bundle: string,
  ) {}

  get Path(): string {
    return this.path;
  }
}
