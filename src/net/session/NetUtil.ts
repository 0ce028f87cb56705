import { Context, EnvironmentService } from "#framework";
import type { Requests } from "#protocol";
import { withoutSecrets } from "../withoutSecrets";
import { PendingRequestService } from "./PendingRequestService";
import { ProtobufService } from "./ProtobufService";
import { WebSocketService } from "./WebSocketService";

/** The one road of requests to the game server. */
export class NetUtil {
  private static readonly blockedFrames = new WeakMap<object, Uint8Array>();

  /**
   * Sends a request, or keeps it until a lost connection is back, or drops it when there is no game to come back to.
   * The answer arrives as a message of its own.
   */
  static send<Id extends keyof Requests>(protoId: Id, data: Requests[Id]): void {
    const frame = Context.requireService(ProtobufService).encodeMessage(protoId, data);
    const session = Context.getService(WebSocketService);
    const pending = Context.getService(PendingRequestService);
    if (!session?.canSendProtocol(protoId)) {
      NetUtil.blockedFrames.set(data, frame);
      if (session?.handleSendBlocked(protoId, frame)) pending?.add(protoId, data, "queued");
      console.warn("[NetUtil] 当前连接不可用，已阻止协议发送:", protoId, withoutSecrets(data));
      return;
    }
    if (!Context.getService(EnvironmentService)?.isProduction) {
      console.log("[NetUtil] 编码并发送协议消息==protoId==", protoId, withoutSecrets(data));
    }
    session.authWsnet!.send(frame);
    pending?.add(protoId, data, "sent");
  }

  /**
   * Whether such a request still waits for the connection or for its answer, and has not timed out.
   *
   * @param fields only a request with these values counts
   */
  static isUnderWay<Id extends keyof Requests>(protoId: Id, fields: Partial<Requests[Id]> = {}): boolean {
    return Context.getService(PendingRequestService)?.has(protoId, fields) ?? false;
  }

  /** Takes back the request that was sent with this very record, if it still waits for the connection. */
  static withdraw(data: object): void {
    const frame = NetUtil.blockedFrames.get(data);
    if (frame && Context.requireService(WebSocketService).dropBlockedProtocol(frame)) {
      Context.getService(PendingRequestService)?.remove(data);
    }
  }
}
