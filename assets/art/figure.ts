import { readFileSync } from "node:fs";
import { type Colours, drawing, recolour } from "./drawing";
import { INK, mix } from "./palette";

/** Light, base and shade of every material of a figure. */
export type Look = Record<string, readonly [light: string, base: string, shade: string]>;

/** Degrees that a joint turns from its rest, clockwise; in the long form it also shifts and stretches. */
export type Turn = number | { r?: number; x?: number; y?: number; sx?: number; sy?: number };
export type Pose = Record<string, Turn>;

export interface Rig {
  /** From back to front: joint, drawing, side of the body. */
  draw: [joint: string, file: string, side: "near" | "far"][];
  joints: Record<string, [parent: string, x: number, y: number, rest: number]>;
  idle: Pose;
  look: Look;
}

function json<T>(file: string): T {
  return JSON.parse(readFileSync(new URL(`./figures/${file}.json`, import.meta.url), "utf8")) as T;
}

const rigs = json<{ far: number; figures: Record<string, Rig> }>("rig");

/** Named palettes of heroes, demons and angels. */
export const palettes = json<{
  hero: Record<"watch" | "ranger" | "oath" | "dawn", Look>;
  demon: Record<"blood" | "dusk" | "mire" | "frost", Look>;
  angel: Record<"marble" | "gilt" | "obsidian", Look>;
}>("palettes");

export function rig(name: string): Rig {
  return rigs.figures[name];
}

/** A part of a figure in the colours of a look. The far side is the same drawing, mixed with ink. */
export function part(file: string, look: Look, side: "near" | "far" = "near", ink = INK): string {
  const colours: Colours = {};
  for (const [material, [light, base, shade]] of Object.entries(look)) {
    colours[`${material}-l`] = light;
    colours[material] = base;
    colours[`${material}-d`] = shade;
  }
  const body = recolour(drawing(`figures/${file}`).body, colours);
  const shaded = side === "near" ? body : darken(body);
  return ink === INK ? shaded : shaded.replaceAll(INK, ink);
}

function darken(body: string): string {
  return body.replace(/<path class="([^"]*)" fill="(#[^"]*)"/g, (element, name: string, fill: string) =>
    name.startsWith("glow") ? element : `<path class="${name}" fill="${mix(fill, INK, rigs.far)}"`,
  );
}

/** The way from the figure's feet to a joint in a pose, as an SVG transform. */
export function reach({ joints }: Pick<Rig, "joints">, pose: Pose, joint: string): string {
  const turn = pose[joint] ?? 0;
  const { r = 0, x = 0, y = 0, sx = 1, sy = 1 } = typeof turn === "number" ? { r: turn } : turn;
  const [parent, atX, atY, rest] = joints[joint] ?? ["", 0, 0, 0];
  const own = `translate(${atX + x} ${atY + y}) rotate(${rest + r}) scale(${sx} ${sy})`;
  return parent ? `${reach({ joints }, pose, parent)} ${own}` : own;
}

interface Figured {
  pose?: Pose;
  look?: Look;
  ink?: string;
  without?: string[];
  /** Another order or other parts than the figure's own. */
  draw?: Rig["draw"];
}

/** A whole figure in a pose, feet at 0, 0, looking to the right. */
export function figure(name: string, more: Figured = {}): string {
  const own = rig(name);
  const { pose = own.idle, without = [], ink, draw = own.draw } = more;
  const look = { ...own.look, ...more.look };
  return draw
    .filter(([joint]) => !without.includes(joint))
    .map(([joint, file, side]) => `<g transform="${reach(own, pose, joint)}">${part(file, look, side, ink)}</g>`)
    .join("");
}
