import { renderAsync } from "@resvg/resvg-js";

/** A drawing to be rasterised. */
export interface Drawing {
  /** The product that holds the SVG document. */
  svg: string;
  /** Size in design units. */
  width: number;
  height: number;
}

/** Pixels of a picture: RGBA, straight alpha, top row first. */
export interface Raster {
  width: number;
  height: number;
  pixels: Buffer;
}

export async function rasterise(svg: string, width: number, height: number): Promise<Raster> {
  const image = await renderAsync(sized(svg, width, height), { font: { loadSystemFonts: false } });
  return { width: image.width, height: image.height, pixels: straighten(image.pixels) };
}

/** Makes a document fill exactly the given pixels. */
function sized(svg: string, width: number, height: number): string {
  return svg.replace(/<svg\b[^>]*>/, (root) => {
    const { size, view } = measure(root);
    const bare = root.replace(/\s(width|height|viewBox|preserveAspectRatio)="[^"]*"/g, "");
    const box = view ?? [0, 0, ...size!];
    return bare.replace(
      "<svg",
      `<svg width="${width}" height="${height}" viewBox="${box.join(" ")}" preserveAspectRatio="none"`,
    );
  });
}

export interface Measures {
  size: [width: number, height: number] | null;
  view: number[] | null;
}

export function measure(svg: string): Measures {
  const root = /<svg\b[^>]*>/.exec(svg)?.[0] ?? "";
  const attribute = (name: string) => new RegExp(`\\s${name}="([^"]*)"`).exec(root)?.[1];
  const view =
    attribute("viewBox")
      ?.trim()
      .split(/[\s,]+/)
      .map(Number) ?? null;
  const width = Number.parseFloat(attribute("width") ?? "");
  const height = Number.parseFloat(attribute("height") ?? "");
  if (width > 0 && height > 0) return { size: [width, height], view };
  return { size: view ? [view[2], view[3]] : null, view };
}

/** The rasteriser premultiplies alpha; image files store straight alpha. */
function straighten(pixels: Buffer): Buffer {
  const straight = Buffer.from(pixels);
  for (let at = 0; at < straight.length; at += 4) {
    const alpha = straight[at + 3];
    if (alpha === 0 || alpha === 255) continue;
    for (let channel = at; channel < at + 3; channel++) {
      straight[channel] = Math.min(255, Math.round((straight[channel] * 255) / alpha));
    }
  }
  return straight;
}
