/*
 * Draws one skill in a popup and sends the request that activates its talent. Each showing and
 * both talent events load the texts and the talent's action anew, and the button's state follows
 * from that action. The last action drawn is kept, so a tap activates the talent that the popup
 * shows.
 */
import { type GameNode, type Label, registerComponent, type Sprite } from "#engine";
import { BindViewModel, GameEvent, LatestOnly, ViewBase } from "#framework";
import { loadSkillIcon } from "../skills";
import { type SkillDesParam, SkillDesViewModel, type TalentActionData } from "./SkillDesViewModel";

/**
 * Merged into the framework's interface, this ties the screen's name to the type of its parameter.
 */
declare module "#framework" {
  interface ScreenParams {
    SkillDesView: SkillDesParam;
  }
}

/** One skill, with a button that activates its talent. The server's answer closes it. */
@BindViewModel(SkillDesViewModel)
export class SkillDesView extends ViewBase<SkillDesViewModel, SkillDesParam> {
  skillIcon!: Sprite;
  skillName!: Label;
  skillType!: Label;
  skillDes!: Label;
  btnActive!: GameNode;
  adIcon!: GameNode;
  btnLabel!: Label;

  private currentTalentAction: TalentActionData | null = null;
  private readonly rendering = new LatestOnly(this);

  onCreate(): void {
    this.listen([GameEvent.TalentUpdate, GameEvent.TalentSkillListUpdate], () => this.refreshView());
  }

  override onShow(): void {
    this.refreshView();
  }

  onClickActive(): void {
    if (this.currentTalentAction) this.viewModel.model.requests.requestActivate(this.currentTalentAction.talent);
  }

  private async refreshView(): Promise<void> {
    const isLatest = this.rendering.begin();
    const { icon, name, type, desc, talentAction } = await this.viewModel.loadSkillDes(this.param);
    // Loads can finish out of order, and an older one must not replace the action of a newer one.
    if (!isLatest()) return;
    loadSkillIcon(this.skillIcon, icon);
    this.skillName.text = name;
    this.skillType.text = type;
    this.skillDes.text = desc;
    this.currentTalentAction = talentAction;
    this.btnActive.active = talentAction !== null;
    // With the button hidden, its children may keep their old content.
    if (!talentAction) return;
    this.adIcon.active = talentAction.awaitsAdvert;
    this.btnLabel.node.active = !talentAction.awaitsAdvert;
    this.btnLabel.text = talentAction.costText;
  }
}

registerComponent("SkillDesView", SkillDesView, [
  "skillIcon",
  "skillName",
  "skillType",
  "skillDes",
  "btnActive",
  "adIcon",
  "btnLabel",
]);
