/*
 * Shows the bag and three merge slots and redraws both from the view model after each change. Gem
 * events start a reload, which also empties the slots; taps change the selection and redraw at
 * once. A gem enters a slot through the detail popup, which gets a callback into this page, and
 * leaves it by a tap on the slot. The cells are created once and afterwards only shown, hidden or
 * refilled.
 */
import { type GameNode, isValid, registerComponent } from "#engine";
import {
  BindViewModel,
  GameEvent,
  LatestOnly,
  openScreen,
  popIn,
  type QoScrollView,
  ViewBase,
  ViewKeys,
} from "#framework";
import { GemItem } from "../GemItem";
import type { GemItemData } from "../GemItemData";
import { MERGE_COUNT } from "./GemCompositeModel";
import { GemCompositeViewModel } from "./GemCompositeViewModel";

const SLOT_CELL = "__selectedGemItem";

/** The merge page: three slots over the bag. */
@BindViewModel(GemCompositeViewModel)
export class GemCompositeView extends ViewBase<GemCompositeViewModel> {
  pos1!: GameNode;
  pos2!: GameNode;
  pos3!: GameNode;
  oneKeyPustBtn!: GameNode;
  compositeBtn!: GameNode;
  bagList!: QoScrollView<GemItemData>;
  emptyTip!: GameNode;

  /**
   * Several gem events can arrive while an earlier reload is still waiting; only the newest one
   * draws.
   */
  private readonly reloading = new LatestOnly(this);
  private slotCells: GemItem[] = [];

  onCreate(): void {
    // The cells must exist before the first draw, which walks through slotCells.
    this.slotCells = [this.pos1, this.pos2, this.pos3].map((slot, index) => this.prepareSlot(slot, index));
    this.listen([GameEvent.GemListUpdate, GameEvent.GemUpdate, GameEvent.GemInlayListUpdate], () => this.reload());
    this.reload();
  }

  onClickOneKeyPust(): void {
    this.viewModel.oneKeyPut();
    // Drawn whatever the outcome, because the model rereads the bag and empties the slots even
    // when it finds nothing to put in.
    this.draw();
  }

  onClickComposite(): void {
    // No draw here: the selection doesn't change until the server's update triggers a reload.
    this.viewModel.composeSelectedGem();
  }

  onClickOneKeyComposite(): void {
    this.viewModel.oneKeyComposite();
    // The model empties the slots before it looks for a match, so the page has to follow.
    this.draw();
  }

  /** Each slot has one cell, hidden while the slot is empty. */
  private prepareSlot(slot: GameNode, index: number): GemItem {
    // The slots reuse the bag list's item prefab, so a gem looks the same in both places.
    const cell = this.bagList.itemPrefab!.create();
    cell.name = SLOT_CELL;
    cell.active = false;
    slot.add(cell);
    // The listener sits on the slot rather than the cell and stays for good, so takeOut must cope
    // with empty slots.
    slot.on("end", () => this.takeOut(index));
    return cell.getComponent(GemItem)!;
  }

  private async reload(): Promise<void> {
    const isLatest = this.reloading.begin();
    await this.viewModel.refreshGemList();
    if (isLatest()) this.draw();
  }

  private readonly openDetail = (data: GemItemData): void => {
    openScreen(ViewKeys.GemDesView, { data, source: "compose", onCompose: (gem) => this.putIn(gem) });
  };

  private putIn(gem: GemItemData): void {
    // The popup holds this callback and may call it after the page is gone.
    if (!isValid(this)) return;
    this.viewModel.selectGem(gem);
    this.draw();
  }

  private takeOut(slot: number): void {
    // Filled slots come first without gaps, so an index at or past the length is an empty slot.
    if (slot >= this.viewModel.selectedGems.length) return;
    this.viewModel.removeSelectedGem(slot);
    this.draw();
  }

  private draw(): void {
    // Read once, since the view model's getter filters and sorts the bag anew on each access.
    const { bagDisplayList, selectedGems } = this.viewModel;
    this.bagList.init(bagDisplayList.map((entry) => ({ ...entry, onClickDetail: this.openDetail })));
    // The tip stays hidden when the bag looks empty only because its last gems are in the slots.
    this.emptyTip.active = bagDisplayList.length + selectedGems.length === 0;
    this.slotCells.forEach((cell, slot) => {
      const gem: GemItemData | undefined = selectedGems[slot];
      // Must come before the cell is made active: the old state tells a newly filled slot from one
      // that was already filled. Gems that move up after a removal therefore don't pop in again.
      if (gem && !cell.node.active) popIn(cell.icon);
      cell.node.active = gem !== undefined;
      if (gem) cell.init(gem);
    });
    // Exactly one of the two buttons shows: merge with three gems in the slots, one-key put with
    // fewer.
    this.compositeBtn.active = selectedGems.length === MERGE_COUNT;
    this.oneKeyPustBtn.active = !this.compositeBtn.active;
  }
}

registerComponent("GemCompositeView", GemCompositeView, [
  "pos1",
  "pos2",
  "pos3",
  "oneKeyPustBtn",
  "compositeBtn",
  "bagList",
  "emptyTip",
]);
