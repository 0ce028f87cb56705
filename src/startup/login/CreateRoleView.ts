/*
 * Ties the edit box to the view model's nickname in both directions, so a click needs to pass no
 * text. Success comes back as an event, not as a result of the click, and is only logged here.
 */
import { type EditBox, registerComponent } from "#engine";
import { Binder, BindViewModel, EditBoxAdapter, EventTrigger, GameEvent, ViewBase } from "#framework";
import { CreatRoleViewModel } from "./CreateRoleViewModel";

/** Names a new role. A first role is made without it. */
@BindViewModel(CreatRoleViewModel)
export class CreateRoleView extends ViewBase<CreatRoleViewModel> {
  nameEditBox!: EditBox;

  onCreate(): void {
    Binder.bindTwoWay(this.viewModel.nickName, new EditBoxAdapter(this.nameEditBox));
    EventTrigger.on(GameEvent.CreatRoleSuccess, this.onCreated, this);
  }

  onClickCreateRole(): void {
    this.viewModel.creatRoleRequest();
  }

  private onCreated(): void {
    this.vm?.logInfo("CreateRoleView", "创建角色成功");
  }
}

registerComponent("CreateRoleView", CreateRoleView, ["nameEditBox"]);
