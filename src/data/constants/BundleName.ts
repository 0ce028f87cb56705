/** The asset bundles that code asks for by name. */
export enum BundleName {
  Audio = "audio",
  Config = "config",
  Battle = "battle",
  Common = "common",
  UI = "ui",
  Resources = "resources",
}
