import { EventTrigger } from "#framework";
import { type Decode, type Encode, PB_MESSAGE, ProtoRegistry } from "#protocol";

/**
 * Turns a request into the bytes of one socket message, and each received socket message into one "OnProtoMessage".
 *
 * Its lines go to the console itself: they must show whatever the log level is, and never reach the crash report.
 */
export class ProtobufService {
  readonly encodeFunctionMap = new Map<number, Encode>();
  readonly decodeFunctionMap = new Map<number, Decode>();

  constructor() {
    ProtoRegistry.install(this);
  }

  registerEncode(protoId: number, encode: Encode): void {
    if (this.encodeFunctionMap.has(protoId)) {
      console.warn(`[ProtobufService] 协议ID ${protoId} 的编码函数已存在，将被覆盖`);
    }
    this.encodeFunctionMap.set(protoId, encode);
  }

  registerDecode(protoId: number, decode: Decode): void {
    if (this.decodeFunctionMap.has(protoId)) {
      console.warn(`[ProtobufService] 协议ID ${protoId} 的解码函数已存在，将被覆盖`);
    }
    this.decodeFunctionMap.set(protoId, decode);
  }

  /** Older name of `registerEncode`. */
  registerEncodeFunction(protoId: number, encode: Encode): void {
    this.registerEncode(protoId, encode);
  }

  /** Older name of `registerDecode`. */
  registerDecodeFunction(protoId: number, decode: Decode): void {
    this.registerDecode(protoId, decode);
  }

  /** The whole frame, in a buffer of its own: it may wait in a queue as long as it likes. */
  encodeMessage(protoId: number, message: object): Uint8Array<ArrayBuffer> {
    const encode = this.encodeFunctionMap.get(protoId);
    if (!encode) throw new Error(`未找到协议ID ${protoId} 的编码函数`);
    return PB_MESSAGE.encode({ cmd: protoId, data: encode(message), error_code: 0 });
  }

  /** Never throws: a message that can't be read is logged and dropped, and the next one is handled as ever. */
  handleMessage(event: { readonly data: unknown }): void {
    const message = this.read(event.data);
    if (message) EventTrigger.dispatch("OnProtoMessage", message.protoId, message.record, message.errorCode);
  }

  decodeMessage(protoId: number, body: Uint8Array): object {
    const decode = this.decodeFunctionMap.get(protoId);
    if (!decode) throw new Error(`未找到协议ID ${protoId} 的解码函数`);
    return decode(body);
  }

  getEncodeFunction(protoId: number): Encode | undefined {
    return this.encodeFunctionMap.get(protoId);
  }

  getDecodeFunction(protoId: number): Decode | undefined {
    return this.decodeFunctionMap.get(protoId);
  }

  hasEncodeFunction(protoId: number): boolean {
    return this.encodeFunctionMap.has(protoId);
  }

  hasDecodeFunction(protoId: number): boolean {
    return this.decodeFunctionMap.has(protoId);
  }

  getRegisteredProtoIds(): { encode: number[]; decode: number[] } {
    return { encode: [...this.encodeFunctionMap.keys()], decode: [...this.decodeFunctionMap.keys()] };
  }

  private read(payload: unknown): { protoId: number; record: object; errorCode: number } | undefined {
    try {
      const {
        cmd: protoId = 0,
        data = new Uint8Array(),
        error_code: errorCode = 0,
      } = PB_MESSAGE.decode(bytesOf(payload));
      const decode = this.decodeFunctionMap.get(protoId);
      if (!decode) {
        console.warn(`[ProtobufService] 未找到 protoId ${protoId} 的解码函数`);
        return undefined;
      }
      // A refused request is decoded like any other: what its error code means is for the handlers to say.
      return { protoId, record: decode(data), errorCode };
    } catch (error) {
      console.error("[ProtobufService] protobuf解码失败:", error);
      return undefined;
    }
  }
}

function bytesOf(payload: unknown): Uint8Array {
  if (payload instanceof Uint8Array) return payload;
  if (payload instanceof ArrayBuffer) return new Uint8Array(payload);
  throw new TypeError(`a message of the kind ${typeof payload} holds no bytes`);
}
