/*
 * Connects the roulette's buttons and server records to the wheel. An info record is stored and
 * drawn; a draw result is stored, drawn and then played as a spin, and the reward popup waits for
 * the end of that spin. The ticket label also follows item updates, which come apart from the draw
 * records.
 */
import { type Label, registerComponent } from "#engine";
import { BindViewModel, GameEvent, ViewBase } from "#framework";
import type { s2c_lucky_roulette_draw } from "#protocol";
import { LuckyRouletteViewModel } from "./LuckyRouletteViewModel";
import type { RouletteWheel } from "./RouletteWheel";

/** The lucky roulette: one or ten draws for tickets. */
@BindViewModel(LuckyRouletteViewModel)
export class LuckyRouletteView extends ViewBase<LuckyRouletteViewModel> {
  tipLabel!: Label;
  num!: Label;
  wheel!: RouletteWheel;

  override onCreate(): void {
    this.listen(GameEvent.LuckyRouletteInfoUpdate, (info) => {
      this.viewModel.applyInfo(info);
      this.draw();
    });
    this.listen(GameEvent.LuckyRouletteDrawUpdate, (draw) => this.playDraw(draw));
    this.listen([GameEvent.ItemListUpdate, GameEvent.ItemUpdate], () => this.drawTickets());
    this.keepUpToDate(this.viewModel.requestInfo);
    // Fills the labels from the model's present state, before any answer has come.
    this.draw();
  }

  onClickDrawOne(): void {
    this.viewModel.requestDraw(1);
  }

  onClickDrawTen(): void {
    this.viewModel.requestDraw(10);
  }

  onClickAdd(): void {
    this.viewModel.openAdGetReward();
  }

  /** Ten draws spin once, to their first result. */
  private playDraw(draw: s2c_lucky_roulette_draw): void {
    const { viewModel } = this;
    viewModel.applyDraw(draw);
    // Comes before the spin, because drawing sets the slot count from which the wheel works out
    // its angles.
    this.draw();
    const [first] = draw.list ?? [];
    // A first slot without an index becomes 0, for which the wheel skips the spin and shows the
    // result at once.
    if (first) this.wheel.spinTo(first.index ?? 0, () => viewModel.showResult(draw));
  }

  private draw(): void {
    this.tipLabel.text = this.viewModel.guaranteeText;
    this.drawTickets();
    this.wheel.draw(this.viewModel.list);
  }

  private drawTickets(): void {
    this.num.text = this.viewModel.ticketText;
  }
}

registerComponent("LuckyRouletteView", LuckyRouletteView, ["tipLabel", "num", "wheel"]);
