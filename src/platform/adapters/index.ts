export { detectPlatform } from "../PlatformUtils";
export { DouyinAdapter } from "./DouyinAdapter";
export { NativeAdapter } from "./NativeAdapter";
export { WebAdapter } from "./WebAdapter";
export { WeChatAdapter } from "./WeChatAdapter";
