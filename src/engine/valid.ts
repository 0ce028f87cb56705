/** False for `null`, `undefined` and destroyed nodes and components, else true. */
export function isValid<T>(x: T | null | undefined): x is T {
  return x !== null && x !== undefined && (x as { _destroyed?: boolean })._destroyed !== true;
}
