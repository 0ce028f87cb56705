import { type ClipFile, framesInClip, readClip } from "../animation/Clip";
import { SkeletonData } from "../animation/SkeletonData";
import { report } from "../report";
import { assetHost } from "./AssetHost";
import { type AssetRef, keyOf, type NamedAssets, namedInTree } from "./AssetRef";
import { type AssetOf, type AtlasFile, AudioClip, type IndexEntry, type Kind, Shader } from "./kinds";
import { LoadCache, type Progress } from "./LoadCache";
import { type NodeFile, Prefab } from "./Prefab";
import { BitmapFont, type Glyph, type Region, SpriteFrame, type Texture } from "./pictures";

const FRAME_ENDING = "/spriteFrame";

/** The path is not in the bundle's index. Callers probe for paths, so this is not reported. */
class MissingAsset extends Error {}

interface FontFile {
  image: string;
  lineHeight: number;
  /** Pixels of the picture per design unit. */
  resolution?: number;
  /** x, y, width and height in the picture, then the advance to the next glyph. */
  glyphs: Record<string, [number, number, number, number, number]>;
}

/** A folder of assets with an index. Everything in it is loaded once and shared. */
export class Bundle {
  private readonly cache = new LoadCache();

  constructor(
    readonly name: string,
    private readonly index: Record<string, IndexEntry>,
    /** For assets that name those of other bundles. */
    private readonly loadBundle: (name: string) => Promise<Bundle>,
  ) {}

  /** Takes the same paths as `load`. */
  has(path: string, kind: Kind): boolean {
    return this.find(path.replace(/^\//, ""), kind) !== null;
  }

  /** @param path without extension, in exact case; a leading "/" is ignored */
  load<K extends Kind>(path: string, kind: K, onProgress?: Progress): Promise<AssetOf<K>> {
    const found = this.find(path.replace(/^\//, ""), kind);
    if (!found) return Promise.reject(new MissingAsset(`${this.describe(path, kind)} is missing`));
    const work = async (progress: Progress) => {
      try {
        return await this.make(found, kind, progress);
      } catch (error) {
        throw new Error(`${this.describe(path, kind)} could not be loaded: ${(error as Error).message}`, {
          cause: error,
        });
      }
    };
    return this.cache.get(`${kind}:${found}`, work, onProgress) as Promise<AssetOf<K>>;
  }

  /** For what the platform itself reads: the file behind a path, as hosts name it. */
  fileOf(path: string): string {
    const entry = this.entry(path);
    if (!entry) throw new MissingAsset(`${this.name}:${path} is missing`);
    return `${this.name}/${entry.file}`;
  }

  /** Everything of a kind below a folder, in any order. */
  loadFolder<K extends Kind>(path: string, kind: K): Promise<AssetOf<K>[]> {
    const folder = path.replace(/^\/|\/$/g, "");
    const start = folder === "" ? "" : `${folder}/`;
    const paths = Object.keys(this.index).filter((key) => key.startsWith(start) && this.find(key, kind) === key);
    return Promise.all(paths.map((key) => this.load(key, kind)));
  }

  private describe(path: string, kind: Kind): string {
    return `${this.name}:${path} (${kind})`;
  }

  /** The index entry that the path resolves to, or null. */
  private find(path: string, kind: Kind): string | null {
    const entry = this.entry(path);
    if (entry) {
      // A picture with a file of its own is also there as a bare texture.
      const fits = entry.kind === kind || (kind === "texture" && entry.kind === "spriteFrame" && !entry.atlas);
      return fits ? path : null;
    }
    const ownPath = kind === "spriteFrame" && path.endsWith(FRAME_ENDING) ? path.slice(0, -FRAME_ENDING.length) : null;
    return ownPath !== null && this.entry(ownPath)?.kind === kind ? ownPath : null;
  }

  private entry(path: string): IndexEntry | null {
    return Object.hasOwn(this.index, path) ? this.index[path]! : null;
  }

  private async make(path: string, kind: Kind, progress: Progress): Promise<AssetOf<Kind>> {
    const entry = this.entry(path)!;
    const name = path.slice(path.lastIndexOf("/") + 1);
    switch (kind) {
      case "json":
        return this.json(entry.file);
      case "texture":
        return this.texture(entry.file);
      case "spriteFrame":
        return this.frame(path, name, entry);
      case "shader":
        return new Shader(name);
      case "audio":
        return new AudioClip(name, entry.loop ?? null, await assetHost().sound(`${this.name}/${entry.file}`));
      case "font":
        return this.font(name, (await this.json(entry.file)) as FontFile);
      case "clip": {
        const file = (await this.json(entry.file)) as ClipFile;
        return readClip(name, file, await this.loadNamed(framesInClip(file), path, progress));
      }
      case "skeleton":
        return this.skeleton(path, name, entry);
      case "prefab": {
        const file = (await this.json(entry.file)) as NodeFile;
        return new Prefab(name, file, await this.loadNamed(namedInTree(file), path, progress));
      }
    }
  }

  private json(file: string): Promise<unknown> {
    return this.cache.get(`file:${file}`, () => assetHost().json(`${this.name}/${file}`));
  }

  private texture(file: string): Promise<Texture> {
    return this.cache.get(`texture of ${file}`, () => assetHost().picture(`${this.name}/${file}`));
  }

  private async page(file: string): Promise<Texture> {
    const texture = await this.texture(file);
    texture.resident = true;
    return texture;
  }

  private async frame(path: string, name: string, entry: IndexEntry): Promise<SpriteFrame> {
    const { file, atlas, slices = null } = entry;
    const [texture, regions] = await Promise.all([
      atlas ? this.page(file) : this.texture(file),
      atlas ? this.json(atlas) : null,
    ]);
    const region = regions ? regionOf(regions as AtlasFile, path) : wholeOf(texture);
    const { width = region.width, height = region.height } = entry;
    return new SpriteFrame(name, width, height, texture, region, slices);
  }

  private async font(name: string, file: FontFile): Promise<BitmapFont> {
    const { image, lineHeight, resolution = 1 } = file;
    const texture = await this.page(image);
    const glyphs = new Map<string, Glyph>();
    for (const [grapheme, [x, y, width, height, advance]] of Object.entries(file.glyphs)) {
      const frame = new SpriteFrame(grapheme, width / resolution, height / resolution, texture, {
        x,
        y,
        width,
        height,
      });
      glyphs.set(grapheme, { frame, advance });
    }
    return new BitmapFont(name, lineHeight, glyphs);
  }

  private async skeleton(path: string, name: string, entry: IndexEntry): Promise<SkeletonData> {
    const [json, atlas] = await Promise.all([this.json(entry.file), this.json(entry.atlas!)]);
    const { image, regions } = atlas as AtlasFile;
    const texture = await this.page(image);
    const frames = new Map<string, SpriteFrame>();
    for (const key of Object.keys(regions)) {
      const region = regionOf(atlas as AtlasFile, key);
      frames.set(key, new SpriteFrame(key, region.width, region.height, texture, region));
    }
    return new SkeletonData(`${this.name}:${path}`, name, json as object, frames);
  }

  /**
   * Loads the assets that the file at `path` refers to. A missing one is reported and left empty; a failed one rejects.
   * An address without a bundle is relative to the file's own folder.
   */
  private async loadNamed(wanted: AssetRef[], path: string, progress: Progress): Promise<NamedAssets> {
    const found = new Map<string, unknown>();
    const each = new Map(wanted.map((named) => [keyOf(named), named]));
    let done = 0;
    const loads = [...each].map(async ([key, { address, kind }]) => {
      const [bundle, inner] = address.includes(":") ? address.split(":") : [this.name, path.replace(/[^/]*$/, address)];
      try {
        const owner = bundle === this.name ? this : await this.loadBundle(bundle!);
        found.set(key, await owner.load(inner!, kind));
      } catch (error) {
        if (!(error instanceof MissingAsset)) throw error;
        report(new Error(`${this.name}:${path} names what is missing: ${address} (${kind})`));
      }
      progress(++done, each.size);
    });
    await Promise.all(loads);
    return found;
  }
}

function regionOf(atlas: AtlasFile, name: string): Region {
  const [x, y, width, height] = atlas.regions[name]!;
  return { x, y, width, height };
}

function wholeOf({ width, height }: Texture): Region {
  return { x: 0, y: 0, width, height };
}
