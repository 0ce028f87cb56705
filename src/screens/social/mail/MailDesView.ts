/*
 * Shows a single mail and keeps it current while the screen is open. onShow puts the mail from the
 * parameter into the model, and server messages go to the view model, which changes the model or
 * answers "close". Each change of the model's mail runs draw, so the message handlers never draw
 * themselves.
 */
import { type GameNode, type Label, type RichText, registerComponent, type ScrollView } from "#engine";
import { BindViewModel, FittedWindow, fillItems, GameEvent, ViewBase } from "#framework";
import type { t_player_mail } from "#protocol";
import { RewardSlot } from "#screens/rewards/RewardSlot";
import { MailDesViewModel } from "./MailDesViewModel";

interface MailDesParam {
  mail: t_player_mail;
}

declare module "#framework" {
  interface ScreenParams {
    MailDesView: MailDesParam;
  }
}

/** More attachments than this shrink to fit their row. */
const ICONS_PER_ROW = 5;
const MIN_TEXT_HEIGHT = 120;

/** One mail with its attachments. */
@BindViewModel(MailDesViewModel)
export class MailDesView extends ViewBase<MailDesViewModel, MailDesParam> {
  title!: Label;
  startTime!: Label;
  scroll!: ScrollView;
  mailRichTxt!: RichText;
  rewardContent!: GameNode;
  noRewardTip!: GameNode;
  btnGet!: GameNode;

  private window!: FittedWindow;

  onCreate(): void {
    const { viewModel } = this;
    this.window = new FittedWindow(this.scroll.node, { min: MIN_TEXT_HEIGHT });
    viewModel.model.mail.on(() => this.draw());
    this.listen(GameEvent.MailRewardResult, () => viewModel.handleRewardResult());
    // The inbox beneath asks for all mails after a resume.
    this.listen(GameEvent.MailInfoUpdate, (message) => {
      if (viewModel.handleMailInfo(message) === "close") this.close();
    });
    this.listen(GameEvent.MailUpdate, (message) => {
      if (viewModel.handleMailUpdate(message) === "close") this.close();
    });
  }

  override onShow(): void {
    // Assigned here and not in onCreate, where the draw listener and the fitted window are set up
    // first.
    this.viewModel.model.mail.value = this.param.mail;
  }

  onClickGet(): void {
    this.viewModel.model.requestReward();
  }

  private draw(): void {
    const { titleText, startTimeText, contentText, rewards, model } = this.viewModel;
    this.title.text = titleText;
    this.startTime.text = startTimeText;
    this.mailRichTxt.text = contentText;
    // Comes after the new text is set, so that the window is fitted to this mail and not to the
    // previous one.
    this.window.fitScrollContent();
    this.btnGet.active = model.canReward;
    this.noRewardTip.active = rewards.length === 0;
    // Eight attachments give 5 / 8 = 0.625. With none the division yields Infinity, which the
    // minimum turns into 1.
    const scale = Math.min(1, ICONS_PER_ROW / rewards.length);
    this.rewardContent.scaleX = scale;
    this.rewardContent.scaleY = scale;
    fillItems(this.rewardContent, RewardSlot, rewards);
  }
}

registerComponent("MailDesView", MailDesView, [
  "title",
  "startTime",
  "scroll",
  "mailRichTxt",
  "rewardContent",
  "noRewardTip",
  "btnGet",
]);
