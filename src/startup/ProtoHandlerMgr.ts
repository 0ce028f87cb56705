import { Context, ErrorService, logger } from "#framework";
import { s2c_proto_id } from "#protocol";

const log = logger("ProtoHandlerMgr");

/** Handles the messages of one message file. */
export interface IProtoHandler {
  /** Read once, at registration. */
  getProtoIds(): readonly number[];
  /** @param errorCode 0 for success; failed replies come too */
  onMessage(protoId: number, body: object, errorCode: number): void;
  destroy?(): void;
}

/** Finds the handler of each server message. */
export class ProtoHandlerMgr {
  private static readonly handlers = new Map<number, IProtoHandler>();

  static register(handler: IProtoHandler): void {
    for (const id of handler.getProtoIds()) {
      if (ProtoHandlerMgr.handlers.has(id)) {
        log.warn(`协议号 ${id} 被重复注册，将覆盖旧处理器`);
      }
      ProtoHandlerMgr.handlers.set(id, handler);
    }
  }

  /** False when nobody handles this id. The text of an error is shown after the handler has run. */
  static dispatch(protoId: number, body: object, errorCode: number): boolean {
    const handler = ProtoHandlerMgr.handlers.get(protoId);
    if (!handler) return false;
    handler.onMessage(protoId, body, errorCode);
    // The kick tells its reason in a dialog.
    if (errorCode > 0 && protoId !== s2c_proto_id.s2c_kick_player) {
      Context.getService(ErrorService)?.handleServerError(protoId, errorCode);
    }
    return true;
  }

  static clear(): void {
    for (const handler of new Set(ProtoHandlerMgr.handlers.values())) handler.destroy?.();
    ProtoHandlerMgr.handlers.clear();
  }
}
