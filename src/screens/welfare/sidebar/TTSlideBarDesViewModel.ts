import { BindModel, Context, ViewModelBase } from "#framework";
import { SdkService } from "#platform";
import { TTSlideBarDesModel } from "./TTSlideBarDesModel";

@BindModel(TTSlideBarDesModel)
export class TTSlideBarDesViewModel extends ViewModelBase<TTSlideBarDesModel> {
  readonly requestReward = () => this.model.requestReward();

  get offersVisit(): boolean {
    return !this.model.isClaimable && !this.model.isReceived;
  }

  get offersGift(): boolean {
    return this.model.isClaimable;
  }

  /** The visit counts as soon as the navigation has started: the game does not learn how it ends. */
  visitSidebar(): void {
    if (Context.getService(SdkService)?.navigateToDouyinSidebar() === true) this.model.requestOpenSidebar();
  }
}
