import { type GameNode, Label, registerComponent } from "#engine";
import { BindViewModel, ViewBase } from "#framework";
import { FittingWindow } from "../FittingWindow";
import { SeletServerViewModel } from "./SeletServerViewModel";

/** Lists the game servers. Only testers see it: in production the server is given. */
@BindViewModel(SeletServerViewModel)
export class SeletServerView extends ViewBase<SeletServerViewModel> {
  /** Holds the rows. Its first child is their hidden template. */
  content!: GameNode;

  private readonly rows: { node: GameNode; id: number }[] = [];

  onCreate(): void {
    const template = this.content.children[0]!;
    template.active = false;
    this.viewModel.loadServerList();
    for (const { id, name } of this.viewModel.serverList) this.addRow(template, id, name);
    this.recolour();
    new FittingWindow(this.node).fit();
  }

  private addRow(template: GameNode, id: number, name: string): void {
    const node = template.clone();
    node.active = true;
    this.content.add(node);
    node.findComponent(Label)!.text = name;
    node.on("end", () => this.onTap(id), this);
    this.rows.push({ node, id });
  }

  private onTap(id: number): void {
    this.viewModel.seletServer(id);
    this.recolour();
  }

  private recolour(): void {
    const { selectedServerId, selectedColor, normalColor } = this.viewModel;
    for (const { node, id } of this.rows) {
      node.findComponent(Label)!.color = id === selectedServerId ? selectedColor : normalColor;
    }
  }
}

registerComponent("SeletServerView", SeletServerView, ["content"]);
