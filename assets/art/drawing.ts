import { readFileSync } from "node:fs";
import type { Slices } from "#engine/assets/pictures";
import type { MadePicture } from "#recipe";

export type Box = readonly [x: number, y: number, width: number, height: number];

/** The inside of an SVG document, ready to be put into another one. */
export interface Drawing {
  view: Box;
  body: string;
}

/** Fills by class name: the way a variant of a drawing gets its colours. */
export type Colours = Record<string, string>;

const read = new Map<string, Drawing>();
let placed = 0;

/** A drawing of this folder ("scenes/moon") or of another one below assets ("../resources/kit/medal"). */
export function drawing(path: string): Drawing {
  let found = read.get(path);
  if (!found) {
    found = parse(readFileSync(new URL(`./${path}.svg`, import.meta.url), "utf8"));
    read.set(path, found);
  }
  return found;
}

function parse(document: string): Drawing {
  const [, attributes, body] = /<svg([^>]*)>([\s\S]*)<\/svg>/.exec(document)!;
  const view = /viewBox="([^"]*)"/
    .exec(attributes)![1]
    .split(/[\s,]+/)
    .map(Number);
  return { view: view as unknown as Box, body: body.trim() };
}

/** Gives every element whose class is named another fill; gradients take it as the colour of their stops. */
export function recolour(body: string, colours: Colours): string {
  return body.replace(/<[^>]*class="([^"]*)"[^>]*>/g, (element, name: string) => {
    const colour = colours[name];
    return colour ? element.replace(/(fill|stop-color)="#[^"]*"/, `$1="${colour}"`) : element;
  });
}

/** Puts a drawing into another one. Its ids become its own, because files repeat them. */
export function place(source: Drawing | string, transform = "", colours: Colours = {}): string {
  const { body } = typeof source === "string" ? drawing(source) : source;
  const own = `d${++placed}-`;
  const named = recolour(body, colours)
    .replace(/ id="/g, ` id="${own}`)
    .replace(/url\(#/g, `url(#${own}`);
  return `<g transform="${transform}">${named}</g>`;
}

export function document(view: Box, body: string): string {
  const [, , width, height] = view;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${view.join(" ")}">${body}</svg>`;
}

/** A picture of a size in design units; `view` is the part of the drawing plane that it shows. */
export function picture(
  width: number,
  height: number,
  body: string,
  more: { view?: Box; slices?: Slices; alone?: boolean } = {},
): MadePicture {
  const { view = [0, 0, width, height], ...rest } = more;
  return { kind: "picture", svg: document(view, body), width, height, ...rest };
}
