/** The list with each update in the place of the record of its `base_id`, or at the end. */
export function withUpdates<State extends { base_id?: number }>(list: readonly State[], updates: readonly State[]) {
  return [...new Map([...list, ...updates].map((state) => [state.base_id ?? 0, state])).values()];
}
