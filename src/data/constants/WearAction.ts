/** `action_type` of the requests that put a piece on or take it off. */
export enum WearAction {
  Wear = 1,
  TakeOff = 2,
}
