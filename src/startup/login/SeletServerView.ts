import { Label, registerComponent, type ScrollView } from "#engine";
import { BindViewModel, FittedWindow, fillRows, ViewBase } from "#framework";
import { SeletServerViewModel } from "./SeletServerViewModel";

/** One row. */
const MIN_HEIGHT = 88;

/** Lists the game servers. Only testers see it: in production the server is given. */
@BindViewModel(SeletServerViewModel)
export class SeletServerView extends ViewBase<SeletServerViewModel> {
  /** The first child of its content is the template of the rows. */
  scroll!: ScrollView;

  onCreate(): void {
    this.viewModel.loadServerList();
    this.drawRows();
    new FittedWindow(this.scroll.node, { min: MIN_HEIGHT }).fitScrollContent();
  }

  private drawRows(): void {
    const { serverList, selectedServerId, selectedColor, normalColor } = this.viewModel;
    fillRows(this.scroll.content, serverList, (row, { id, name }) => {
      const label = row.findComponent(Label)!;
      label.text = name;
      label.color = id === selectedServerId ? selectedColor : normalColor;
      row.offAll("end");
      row.on("end", () => this.onTap(id));
    });
  }

  private onTap(id: number): void {
    this.viewModel.seletServer(id);
    this.drawRows();
  }
}

registerComponent("SeletServerView", SeletServerView, ["scroll"]);
