/*
 * Shows one announcement, its text supplied by the opener as the screen parameter. The window is
 * built once in onCreate around the scroll node, and each onShow fills the labels and then fits
 * the window to them.
 */
import { type Label, type RichText, registerComponent, type ScrollView } from "#engine";
import { BindModel, BindViewModel, FittedWindow, ModelBase, ViewBase, ViewModelBase } from "#framework";

const MIN_HEIGHT = 88;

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
  scroll!: ScrollView;
  title: Label | null = null;
  richtxt: RichText | null = null;

  private window!: FittedWindow;

  onCreate(): void {
    this.window = new FittedWindow(this.scroll.node, { min: MIN_HEIGHT });
  }

  override onShow(): void {
    const { notice, title, content } = this.param;
    // The nested notice wins field by field: a notice with only a title still takes its content
    // from the outer parameter. An empty title stays empty, since ?? replaces only null and
    // undefined.
    if (this.title) this.title.text = notice?.title ?? title ?? "公告";
    if (this.richtxt) this.richtxt.text = notice?.content ?? content ?? "";
    // Must follow the text assignments, or the window would be fitted to the previous text.
    this.window.fitScrollContent();
  }

  onClickSure(): void {
    this.close();
  }
}

registerComponent("AnnouncementView", AnnouncementView, ["scroll", "title", "richtxt"]);
