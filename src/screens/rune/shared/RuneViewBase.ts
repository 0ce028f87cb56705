import { GameEvent, type IViewModel, LatestOnly, logger, ViewBase } from "#framework";

/** A screen that reads tables and then draws. Of overlapping refreshes the latest draws; a failed one changes nothing. */
export abstract class RuneViewBase<VM extends IViewModel, Param extends object = object> extends ViewBase<VM, Param> {
  /** Logged before the error of a failed refresh. */
  protected abstract readonly failureText: string;
  private readonly refreshing = new LatestOnly(this);

  /** Brings the model up to date. */
  protected abstract load(): Promise<unknown>;
  protected abstract render(): void;

  /** After a resume all runes come anew, in place of the updates that were lost. */
  override create(): void {
    super.create();
    this.listen(GameEvent.RuneInfoUpdate, this.refreshView);
  }

  protected readonly refreshView = async (): Promise<void> => {
    const isLatest = this.refreshing.begin();
    try {
      await this.load();
    } catch (error) {
      logger(`${this.node.name}View`).warn(this.failureText, error);
      return;
    }
    if (isLatest()) this.render();
  };
}
