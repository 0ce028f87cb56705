// The package's own entry names a file that Node cannot import.
declare module "maxrects-packer/dist/maxrects-packer.mjs" {
  export * from "maxrects-packer";
}

declare module "subset-font" {
  export default function subsetFont(
    font: Uint8Array,
    characters: string,
    options: { targetFormat: "woff2" | "sfnt" },
  ): Promise<Uint8Array>;
}
