/** How scripts reach the classes of the native application around them. Every argument and the result are texts. */
export interface NativeReflection {
  /**
   * @param className on Android a path with slashes
   * @param method on iOS a selector
   * @param args on Android first the signature of the method
   */
  callStatic(className: string, method: string, ...args: string[]): string | null | undefined;
}

/** Null everywhere but in a native application, which sets it before the game starts. */
export function getReflection(): NativeReflection | null {
  return (globalThis as { nativeReflection?: NativeReflection }).nativeReflection ?? null;
}
