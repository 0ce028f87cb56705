/*
 * Gives the view's width over height, or 1 without height.
 */
import { view } from "#engine";

export function viewAspect(): number {
  return view.height > 0 ? view.width / view.height : 1;
}
