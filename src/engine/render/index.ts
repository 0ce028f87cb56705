export { GameRenderer } from "./GameRenderer";
export { startFrames } from "./page/frameLoop";
export { loadFaces } from "./page/loadFaces";
export { openPage, type Page } from "./page/openPage";
