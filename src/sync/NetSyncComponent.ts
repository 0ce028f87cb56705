import { registerRecord } from "#ecs";
import { v2 } from "#framework";
import { HermiteTransformInterpolator } from "./HermiteTransformInterpolator";
import { InputBuffer } from "./InputBuffer";
import { SmoothDampContext } from "./smoothDamp2D";

/** "Local" is predicted and corrected; "Remote" is played back from snapshots. */
export type NetSyncRole = "Local" | "Remote";

/** Marks a player of a shared battle. It is not pooled. */
export class NetSyncComponent {
  // The local player.
  readonly inputBuffer = new InputBuffer();
  readonly dampCtx = new SmoothDampContext();
  readonly authPos = v2();
  readonly authVel = v2();
  /** The last input tick that the server acknowledged. */
  authTick = 0;
  /** An authoritative state has arrived and waits for its one correction step. */
  needsReconcile = false;
  /** World units; a larger error is corrected at once. */
  teleportThreshold = 500;
  /** Seconds. */
  smoothTime = 0.12;
  /** World units per second; 0 for no limit. */
  maxCorrectionSpeed = 0;

  // A remote player.
  readonly interpolator = new HermiteTransformInterpolator();

  constructor(public role: NetSyncRole = "Remote") {}
}

registerRecord("NetSync", NetSyncComponent);
