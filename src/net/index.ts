export {
  type ClientApiPayload,
  type ClientApiReply,
  type ClientApiRequestBody,
  ClientApiService,
  type NoticeInfo,
  type ServerEntry,
} from "./http/ClientApiService";
export type { ClientApiSettings } from "./http/clientApiSettings";
export { HttpService } from "./http/HttpService";
export * from "./http/http";
export { type WxNetwork, WxRequestAdapter } from "./http/WxRequestAdapter";
export { XhrRequestAdapter } from "./http/XhrRequestAdapter";
export { type HttpExchange, type NetworkHost, type Socket, setNetworkHost } from "./NetworkHost";
export { Relogin } from "./ports";
export { HeartbeatService } from "./session/HeartbeatService";
export { NetUtil } from "./session/NetUtil";
export { PendingRequestService, REQUEST_TIMEOUT_MS } from "./session/PendingRequestService";
export { ProtobufService } from "./session/ProtobufService";
export { ReConnectViewUI } from "./session/ReConnectViewUI";
export { type ReconnectOverlay, type ReconnectState, ReconnectTrigger } from "./session/ReconnectState";
export { RequestGuard } from "./session/RequestGuard";
export { WebSocketService } from "./session/WebSocketService";
export { withoutSecrets } from "./withoutSecrets";
