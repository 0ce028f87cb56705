import { Arranger, Box, type GameNode, Label, registerComponent } from "../../engine";
import { BindViewModel, ViewBase } from "../../framework";
import { SeletServerViewModel } from "./SeletServerViewModel";

/** What is as high as the list, and what hangs at its upper edge. */
const HIGH = ["panel", "well", "ScrollView", "ScrollView/view"];
const HANGING = ["title", "panel/ribbon", "ScrollView/view/content"];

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
    this.clearRows();
    for (const { id, name } of this.viewModel.serverList) this.addRow(template, id, name);
    this.recolour();
    this.fitWindow();
  }

  override onDestroy(): void {
    this.clearRows();
    super.onDestroy();
  }

  private addRow(template: GameNode, id: number, name: string): void {
    const node = template.clone();
    node.active = true;
    this.content.add(node);
    node.find(Label)!.text = name;
    node.on("end", () => this.onTap(id), this);
    this.rows.push({ node, id });
  }

  private clearRows(): void {
    for (const { node } of this.rows) node.destroy();
    this.rows.length = 0;
  }

  /** The prefab shows the window for many servers, which scroll; few need less. */
  private fitWindow(): void {
    this.content.need(Arranger).arrange();
    const spare = this.content.parent!.need(Box).height - this.content.need(Box).height;
    if (spare <= 0) return;
    for (const path of HIGH) this.node.at(path)!.need(Box).height -= spare;
    for (const path of HANGING) this.node.at(path)!.y -= spare / 2;
  }

  private onTap(id: number): void {
    this.viewModel.seletServer(id);
    this.recolour();
  }

  private recolour(): void {
    const { selectedServerId, selectedColor, normalColor } = this.viewModel;
    for (const { node, id } of this.rows) {
      node.find(Label)!.color = id === selectedServerId ? selectedColor : normalColor;
    }
  }
}

registerComponent("SeletServerView", SeletServerView, ["content"]);
