/*
 * Runs a recipe in a worker thread, sorts what it made by kind and posts everything in one
 * message. `sort` fills the shared `result` in place, one entry at a time, so the message is
 * complete only after the loop. If the recipe or a compression throws, the promise rejects and
 * nothing is posted.
 */
import { parentPort } from "node:worker_threads";
import type { ClipFile } from "#engine/animation/Clip";
import type { Slices } from "#engine/assets/pictures";
import { compressSound } from "../compressSound";
import type { Made, MadeSkeleton, Recipe } from "../recipe";
import { reads } from "./reads";

/** What a recipe has made, in the form that the build keeps. */
export interface RecipeResult {
  pictures: Record<string, { svg: string; width: number; height: number; slices?: Slices; alone?: boolean }>;
  sounds: Record<string, { bytes: Uint8Array; loop?: [number, number] }>;
  clips: Record<string, ClipFile>;
  shaders: string[];
  skeletons: Record<string, Omit<MadeSkeleton, "kind">>;
  fonts: Record<string, { lineHeight: number; glyphs: Record<string, Drawn & { advance: number }> }>;
}

type Drawn = { svg: string; width: number; height: number };

export interface RecipePost {
  result: RecipeResult;
  reads: string[];
}

export async function postRecipe(recipe: Recipe): Promise<void> {
  const result: RecipeResult = { pictures: {}, sounds: {}, clips: {}, shaders: [], skeletons: {}, fonts: {} };
  for (const [path, made] of Object.entries(await recipe())) await sort(path, made, result);
  // `reads` is copied into an array only now, after the recipe has run and its results are sorted.
  parentPort!.postMessage({ result, reads: [...reads] } satisfies RecipePost);
}

async function sort(path: string, made: Made, result: RecipeResult): Promise<void> {
  switch (made.kind) {
    case "picture": {
      // Drops `kind`, since the record that holds the picture already tells it.
      const { kind: _, ...picture } = made;
      result.pictures[path] = picture;
      return;
    }
    case "sound":
      // The only kind that needs work here: samples are replaced by their compressed form, which
      // is why `sort` is async.
      result.sounds[path] = await compressSound(made);
      return;
    case "clip":
      result.clips[path] = made.clip;
      return;
    case "shader":
      // A shader carries no data, so its path is all there is to keep.
      result.shaders.push(path);
      return;
    case "skeleton":
      result.skeletons[path] = { json: made.json, pictures: made.pictures };
      return;
    case "font":
      result.fonts[path] = { lineHeight: made.lineHeight, glyphs: made.glyphs };
  }
}
