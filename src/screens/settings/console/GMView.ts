/*
 * Sends typed commands to the server from a small popup, with its model, view model and view
 * together. The boxes are bound to the model's observables, so the view passes no text along on a
 * tap; the model reads what it already holds.
 */
import { type EditBox, registerComponent } from "#engine";
import {
  Binder,
  BindModel,
  BindViewModel,
  EditBoxAdapter,
  ModelBase,
  Observable,
  ViewBase,
  ViewModelBase,
} from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";

export class GMModel extends ModelBase {
  readonly codeStr = new Observable("");
  /** Separated by commas, and sent as typed. */
  readonly argStr = new Observable("");

  /**
   * Nothing is checked or trimmed: "a,, 2" gives "a", "" and " 2", and an empty box gives one
   * empty argument, not an empty list.
   */
  gmRequest(): void {
    NetUtil.send(c2s_proto_id.c2s_gm_code, { code: this.codeStr.value, arg_list: this.argStr.value.split(",") });
  }
}

@BindModel(GMModel)
export class GMViewModel extends ViewModelBase<GMModel> {
  gmRequest(): void {
    this.logInfo("GMViewModel", "点击发送");
    this.model.gmRequest();
  }
}

/** The development console: sends one command to the server, which decides whether the player may use it. */
@BindViewModel(GMViewModel)
export class GMView extends ViewBase<GMViewModel> {
  codeEditBox!: EditBox;
  argEditBox!: EditBox;

  onCreate(): void {
    const { codeStr, argStr } = this.viewModel.model;
    Binder.bindTwoWay(codeStr, new EditBoxAdapter(this.codeEditBox));
    Binder.bindTwoWay(argStr, new EditBoxAdapter(this.argEditBox));
  }

  onClickSend(): void {
    this.viewModel.gmRequest();
  }
}

registerComponent("GMView", GMView, ["codeEditBox", "argEditBox"]);
