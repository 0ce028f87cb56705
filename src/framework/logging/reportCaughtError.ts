import { Context } from "../Context";
import { PlatformSdk } from "../ports";

/** Passes an error on to the platform's crash reporter, where there is one. */
export function reportCaughtError(tag: string, message: string, stack?: string): void {
  try {
    Context.getService(PlatformSdk)?.reportCaughtError(tag, message, stack);
  } catch {
    // A broken reporter must not make every logged error throw; logging this one would come back here.
  }
}
