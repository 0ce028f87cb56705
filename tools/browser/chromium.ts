import { type Browser, chromium } from "playwright-core";
import { findChromium } from "./findChromium.mjs";

/** Draws on the processor, so that pictures are the same everywhere. */
const DRAWING = ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"];

export async function launchChromium(flags: string[] = []): Promise<Browser> {
  const executablePath = findChromium();
  if (!executablePath) throw new Error("No browser: install Chrome, Edge or Chromium, or set CHROMIUM");
  return chromium.launch({ executablePath, args: [...DRAWING, "--mute-audio", ...flags] });
}
