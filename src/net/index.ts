export {
  type ClientApiPayload,
  type ClientApiReply,
  type ClientApiRequestBody,
  ClientApiService,
  type NoticeInfo,
  type ServerEntry,
} from "./ClientApiService";
export type { ClientApiSettings } from "./clientApiSettings";
export { HeartbeatService } from "./HeartbeatService";
export { HttpService } from "./HttpService";
export * from "./http";
export { NetUtil } from "./NetUtil";
export { type HttpExchange, type NetworkHost, type Socket, setNetworkHost } from "./NetworkHost";
export { ProtobufService } from "./ProtobufService";
export { Relogin } from "./ports";
export { ReConnectViewUI } from "./ReConnectViewUI";
export { type ReconnectOverlay, type ReconnectState, ReconnectTrigger } from "./ReconnectState";
export { RequestGuard } from "./RequestGuard";
export { WebSocketService } from "./WebSocketService";
export { type WxNetwork, WxRequestAdapter } from "./WxRequestAdapter";
export { withoutSecrets } from "./withoutSecrets";
export { XhrRequestAdapter } from "./XhrRequestAdapter";
