/** The layers of screens, in drawing order: later ones lie above. */
export enum ViewType {
  FULL = "FULL",
  POPUP = "POPUP",
  DIALOG = "DIALOG",
  QUEUE_POPUP = "QUEUE_POPUP",
  GUIDE = "GUIDE",
  LOADING = "LOADING",
  RECONNECT = "RECONNECT",
}

/** The lifecycle state of a screen. */
export enum ViewState {
  NONE = 0,
  CREATE_BEGIN,
  CREATE_END,
  VISIBLE,
  ENTER_ANIMATION_ING,
  READY,
  EXIT_ANIMATION_ING,
  INVISIBLE,
  DISMISS_BEGIN,
  DISMISS_END,
}

export enum ToastType {
  TEXT = "TEXT",
  ICON = "ICON",
  CUSTOM = "CUSTOM",
}
