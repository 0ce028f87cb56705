/*
 * Answers the bag's clicks by opening other screens with the parameters they need, and tells the
 * view whether sharing is offered. It keeps no state of its own.
 */
import { FuncOpenId, FuncOpenService, PlayerPrefService, WelfareId } from "#data";
import type { GameNode } from "#engine";
import { BindModel, Context, openScreen, ViewKeys, ViewModelBase } from "#framework";
import { TapTapShareService } from "#platform";
import { BagModel } from "./BagModel";
import type { ItemData } from "./ItemData";

/** Where the bag's controls lead. */
@BindModel(BagModel)
export class BagViewModel extends ViewModelBase<BagModel> {
  /**
   * False when the share service is not registered, which hides the button instead of failing.
   */
  get canShare(): boolean {
    return Context.getService(TapTapShareService)?.isTapTapPlatform() ?? false;
  }

  /**
   * An arrow property, because the view stores it in item data and it is later called without its
   * view model.
   */
  readonly openDetails = (itemData: ItemData): void => void openScreen(ViewKeys.EquipDesView, { itemData });

  openAttributes(): void {
    openScreen(ViewKeys.RuneAttr, { attrList: Context.requireService(PlayerPrefService).attrList, showAll: true });
  }

  /**
   * The check is awaited, so the screen opens some time after the click, and not at all when the
   * feature is closed.
   */
  async openAppearances(): Promise<void> {
    if (await Context.requireService(FuncOpenService).checkOpenOrToast(FuncOpenId.Skin)) openScreen(ViewKeys.SkinView);
  }

  /** @param button is left out of the screenshot */
  openShare(button: GameNode): void {
    openScreen(ViewKeys.ShareTipView, {
      shareConfig: TapTapShareService.SHARE_CONFIG1,
      welfareId: WelfareId.ShareReward,
      hiddenNodes: [button],
    });
  }
}
