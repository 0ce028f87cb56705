/*
 * Hands the model's snapshot and operations to PlayCtrlView unchanged. The snapshot is the same
 * observable, so the model's notifications reach the view directly.
 */
import { BindModel, ViewModelBase } from "#framework";
import { PlayCtrlModel } from "./PlayCtrlModel";

@BindModel(PlayCtrlModel)
export class PlayCtrlViewModel extends ViewModelBase<PlayCtrlModel> {
  readonly skillSnapshot = this.model.skillSnapshot;
  readonly refreshRuntimeState = () => this.model.refreshRuntimeState();
  readonly castActiveSkill = (index: number) => this.model.castActiveSkill(index);
}
