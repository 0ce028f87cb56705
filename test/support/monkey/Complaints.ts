import { format } from "node:util";
import { onTestFinished, vi } from "vitest";

/** What a sound game says when the connection is lost, the server refuses or the player misbehaves. */
const EXPECTED = [
  /^\[WebSocketService\] (检测到连接失活|重连失败|重连协议确认超时|WebSocket 连接(错误|超时))/,
  /^\[NetUtil\] 当前连接不可用/,
  /^\[ErrorService\] 服务端错误/,
  /^\[\w+ProtoHandler\] .*errorCode: \d+$/,
  /^\[LoginModel\] 账号不能为空/,
  /^\[ShareTipView\] 分享失败/,
  /^\[SeletServerModel\] 连接服务器失败/,
  /^\[PlayerInputSystem\] 主动技能 \d+ 冷却中/,
  /^\[PlayerDeathSystem\] (玩家死亡|>>> 触发结算)/,
  /^\[GuideView\] 等待.*超时，继续等待/,
  /^\[LoginProtoHandler\] 断线重连失败/,
  // Replies without a handler: what they changed arrives by pushes.
  /^\[Launcher\] 未找到协议处理器, ProtoID: (11001|11142|12040|14016)$/,
];

/** Collects every error and every unexpected warning of the client and the server. */
export class Complaints {
  readonly lines: string[] = [];

  /** @param onLine hears the expected ones too */
  constructor(onLine: (line: string) => void) {
    const hear = (...parts: unknown[]) => {
      const line = format(...parts);
      onLine(line);
      if (!EXPECTED.some((pattern) => pattern.test(line))) this.lines.push(line);
    };
    for (const level of ["warn", "error"] as const) vi.spyOn(console, level).mockImplementation(hear);
    process.on("unhandledRejection", hear);
    onTestFinished(() => void process.off("unhandledRejection", hear));
  }
}
