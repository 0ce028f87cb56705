/** What the renderer does for render textures. Without one they stay empty. */
export const renderTargets = {
  /** RGBA, bottom row first; null when nothing was drawn. */
  read(_target: RenderTexture): Uint8Array | null {
    return null;
  },
  free(_target: RenderTexture): void {},
};

/** A picture that a camera draws into. */
export class RenderTexture {
  private destroyed = false;

  constructor(
    readonly width: number,
    readonly height: number,
  ) {}

  readPixels(): Uint8Array | null {
    return this.destroyed ? null : renderTargets.read(this);
  }

  destroy(): void {
    if (this.destroyed) return;
    this.destroyed = true;
    renderTargets.free(this);
  }
}
