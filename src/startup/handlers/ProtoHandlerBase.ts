import { AudioService, PlayerPrefService, type Reward } from "#data";
import { Context, logger, openScreen, toast, ViewKeys } from "#framework";
import type { Replies } from "#protocol";
import type { IProtoHandler } from "../ProtoHandlerMgr";

interface Route {
  method: (body: never, errorCode: number) => void;
  takesFailures?: boolean;
  failureText?: string;
}

/**
 * The method handles this message when it succeeded. The player is shown the text of an error without any handler;
 * `failureText` is for the log.
 */
export function succeeded<Id extends keyof Replies>(
  id: Id,
  method: (body: Replies[Id]) => void,
  failureText?: string,
): [number, Route] {
  return [id, { method, failureText }];
}

/** The method handles this message whether it succeeded or not. */
export function replied<Id extends keyof Replies>(
  id: Id,
  method: (body: Replies[Id], errorCode: number) => void,
): [number, Route] {
  return [id, { method, takesFailures: true }];
}

/** Hands each message to its own method. Handlers keep no state: a message changes the player's data or becomes an event. */
export abstract class ProtoHandlerBase implements IProtoHandler {
  protected abstract readonly tag: string;
  protected abstract readonly routes: ReadonlyMap<number, Route>;

  getProtoIds(): number[] {
    return [...this.routes.keys()];
  }

  onMessage(protoId: number, body: object, errorCode: number): void {
    const route = this.routes.get(protoId);
    if (!route) return;
    if (errorCode <= 0 || route.takesFailures) route.method.call(this, body as never, errorCode);
    else if (route.failureText) this.warn(route.failureText, errorCode);
  }

  protected get player(): PlayerPrefService | null {
    return Context.getService(PlayerPrefService);
  }

  protected info(...values: unknown[]): void {
    logger(this.tag).info(...values);
  }

  protected warn(...values: unknown[]): void {
    logger(this.tag).warn(...values);
  }

  protected toast(message: string): void {
    toast(message);
  }

  /** Shows what the player has got. */
  protected openRewards(drawResult: readonly Reward[] | undefined): void {
    openScreen(ViewKeys.GemShopDrawResultView, { drawResult });
  }

  protected openRewardsIfAny(rewards: readonly Reward[] | undefined): void {
    if (rewards?.length) this.openRewards(rewards);
  }

  protected playSfx(clipName: string): void {
    Context.getService(AudioService)
      ?.playOneShot(clipName)
      .catch((error) => this.warn(`播放音效失败: clipName=${clipName}`, error));
  }
}
