export { GameRenderer } from "./GameRenderer";
export { openRuntimeScreen } from "./miniGame/openRuntimeScreen";
export { startFrames } from "./page/frameLoop";
export { loadFonts } from "./page/loadFonts";
export { openPage, type Page } from "./page/openPage";
