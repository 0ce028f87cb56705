import { type Label, type RichText, registerComponent } from "#engine";
import { BindModel, BindViewModel, closeScreen, ModelBase, ViewBase, ViewKeys, ViewModelBase } from "#framework";
import { FittingWindow } from "../FittingWindow";

interface Announcement {
  title?: string;
  /** Text with the tags of `RichText`. */
  content?: string;
}

export class AnnouncementModel extends ModelBase {}

@BindModel(AnnouncementModel)
export class AnnouncementViewModel extends ViewModelBase<AnnouncementModel> {}

type AnnouncementParam = Announcement & { notice?: Announcement | null };

declare module "#framework" {
  interface ScreenParams {
    AnnouncementView: AnnouncementParam;
  }
}

/** One announcement. Before the log-in it also tells why nobody can play. */
@BindViewModel(AnnouncementViewModel)
export class AnnouncementView extends ViewBase<AnnouncementViewModel, AnnouncementParam> {
  title: Label | null = null;
  richtxt: RichText | null = null;

  private window!: FittingWindow;

  onCreate(): void {
    this.window = new FittingWindow(this.node);
  }

  override onShow(): void {
    const { notice, title, content } = this.param;
    if (this.title) this.title.text = notice?.title ?? title ?? "公告";
    if (this.richtxt) this.richtxt.text = notice?.content ?? content ?? "";
    this.window.fit();
  }

  onClickSure(): void {
    closeScreen(ViewKeys.AnnouncementView);
  }
}

registerComponent("AnnouncementView", AnnouncementView, ["title", "richtxt"]);
