export { GemShopDrawResultView } from "./GemShopDrawResultView";
