// The package's own entry names a file that Node cannot import.
declare module "maxrects-packer/dist/maxrects-packer.mjs" {
  export * from "maxrects-packer";
}

declare module "subset-font" {
  export default function subsetFont(
    font: Uint8Array,
    characters: string | null,
    options: { targetFormat: "woff2" | "sfnt"; keepAllGlyphs?: boolean },
  ): Promise<Uint8Array>;
}
