export { nodeNetwork } from "./nodeNetwork";
export { RecordingNetwork, type RecordingSocket } from "./RecordingNetwork";
