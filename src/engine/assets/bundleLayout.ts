/** Holds one folder for each bundle, beside the page or in a package. */
export const BUNDLES_FOLDER = "bundles";

/** The bundles that the application starts with. They ship with the script; every other one is a package of its own. */
export const FIRST_BUNDLES: readonly string[] = ["resources", "main"];
