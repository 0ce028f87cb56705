/*
 * Shares the model's nickname observable with the view, so the request needs no argument: the
 * model already holds the typed name.
 */
import { BindModel, type Observable, ViewModelBase } from "#framework";
import { CreateRoleModel } from "./CreateRoleModel";

@BindModel(CreateRoleModel)
export class CreatRoleViewModel extends ViewModelBase<CreateRoleModel> {
  readonly nickName: Observable<string> = this.model.nickName;

  creatRoleRequest(): void {
    this.logInfo("CreatRoleViewModel", "点击创建");
    this.model.createPlayerRequest();
  }
}
