import { Context } from "../Context";
import { ToastService } from "./ToastService";

/** Shows the player a short message. An empty one shows nothing, nor does any while no `ToastService` is registered. */
export function toast(message: string | null | undefined): void {
  if (message) Context.getService(ToastService)?.showToast({ message });
}
