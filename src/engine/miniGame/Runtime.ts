interface Callbacks<Answer> {
  success(answer: Answer): void;
  fail(error: { errMsg?: string }): void;
}

export interface RuntimeImage {
  src: string;
  readonly width: number;
  readonly height: number;
  onload: (() => void) | null;
  onerror: (() => void) | null;
}

/** In window pixels from the top left corner. */
export interface RuntimeTouchEvent {
  changedTouches: readonly { identifier: number; clientX: number; clientY: number }[];
}

type Listen<Event = void> = (listener: (event: Event) => void) => void;

/** What the engine uses of the global object of a mini-game runtime. Paths are relative to the package. */
export interface Runtime {
  /** The first canvas is the screen, and is stretched over the whole window. */
  createCanvas(): HTMLCanvasElement;
  createImage(): RuntimeImage;
  /** Gives the family name, or null for a file that it cannot use. */
  loadFont(path: string): string | null;
  getSystemInfoSync(): { windowWidth: number; windowHeight: number; pixelRatio: number };
  onWindowResize?: Listen<unknown>;

  loadSubpackage(params: { name: string } & Callbacks<unknown>): void;
  getFileSystemManager(): {
    /** Gives text with an encoding, and bytes without. */
    readFile(params: { filePath: string; encoding?: "utf8" } & Callbacks<{ data: string | ArrayBuffer }>): void;
  };

  /** Gives an empty text for an unknown key. */
  getStorageSync(key: string): unknown;
  setStorageSync(key: string, value: string): void;
  removeStorageSync(key: string): void;

  /** Each runtime has one of these two. */
  createWebAudioContext?(): AudioContext;
  getAudioContext?(): AudioContext;

  onTouchStart: Listen<RuntimeTouchEvent>;
  onTouchMove: Listen<RuntimeTouchEvent>;
  onTouchEnd: Listen<RuntimeTouchEvent>;
  onTouchCancel: Listen<RuntimeTouchEvent>;
  showKeyboard(
    params: {
      defaultValue: string;
      maxLength: number;
      multiple: false;
      confirmHold: false;
      confirmType: "done";
    } & Pick<Callbacks<unknown>, "fail">,
  ): void;
  hideKeyboard(params: object): void;
  /** The keyboard has gone, confirmed or not. */
  onKeyboardComplete: Listen<{ value: string }>;

  onShow: Listen<unknown>;
  onHide: Listen;
  restartMiniProgram?(params: Pick<Callbacks<unknown>, "fail">): void;
  restartMiniProgramSync?(): void;
}

/** Turns a call that answers through callbacks into a promise. */
export function answerOf<Answer>(call: (callbacks: Callbacks<Answer>) => void): Promise<Answer> {
  return new Promise((success, reject) => call({ success, fail: (error) => reject(new Error(error.errMsg)) }));
}
