/** Why a connection was reported as lost. */
export enum ReconnectTrigger {
  SocketClosed = "SocketClosed",
  HeartbeatTimeout = "HeartbeatTimeout",
  SendBlocked = "SendBlocked",
  Manual = "Manual",
}

/** What the player and the battle are told about a recovery. */
export interface ReconnectState {
  statusText: string;
  /** Attempts so far in this recovery. */
  attempt: number;
  isRecovering: boolean;
  /** Nothing happens by itself any more: the player has to log in again. */
  canRetry: boolean;
}

/** What the session needs of the overlay that shows the recovery. */
export interface ReconnectOverlay {
  /** Settles when the overlay can show something, and never rejects. */
  readonly ready?: Promise<void>;
  updateStatus(state: ReconnectState): void;
  show(): void;
  hide(): void;
}
