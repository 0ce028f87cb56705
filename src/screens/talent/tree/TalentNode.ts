import type { TalentRow } from "#data";
import {
  Box,
  type Color,
  Component,
  type GameNode,
  type Label,
  Material,
  registerComponent,
  Signal,
  type Sprite,
  WHITE,
} from "#engine";
import { popIn } from "#framework";
import { loadSkillIcon } from "../skills";
import type { TalentNodeData } from "./TalentModel";

const LOCKED_NAME_COLOR: Color = { r: 149, g: 149, b: 149, a: 255 };
const LOCKED_ICON_COLOR: Color = { r: 170, g: 170, b: 170, a: 255 };
/** Branches that run straight up the middle are the trunk, which is thicker by this factor. */
const TRUNK_SCALE = 1.6;
const PULSE = { from: 1.25, sec: 0.3, ease: "backOut" } as const;

/** One talent of the tree, with the branches that lead to it. */
export class TalentNode extends Component {
  /** One for each of up to two prerequisites. Its children show it as open and as lit. */
  branches: GameNode[] = [];
  medal!: GameNode;
  icon!: Sprite;
  /** These two mark an active talent. */
  glow!: GameNode;
  unlock!: GameNode;
  lock!: GameNode;
  advertMark!: GameNode;
  padlock!: GameNode;
  talentName!: Label;
  lvLabel!: Label;
  /** The three looks of the "+" button. */
  addOpen!: GameNode;
  addClosed!: GameNode;
  addDone!: GameNode;
  redPoint!: GameNode;

  readonly detailsAsked = new Signal<[]>();
  readonly activationAsked = new Signal<[]>();
  private shownLv: number | null = null;

  /** Sets what never changes: the position, the icon and the direction of the branches. */
  place({ pos, icon }: TalentRow, prerequisites: readonly TalentRow[]): void {
    this.node.x = pos.PosX;
    this.node.y = pos.PosY;
    loadSkillIcon(this.icon, icon);
    this.branches.forEach((branch, index) => {
      const from = prerequisites.at(index)?.pos;
      branch.active = from !== undefined;
      if (!from) return;
      const [dx, dy] = [from.PosX - pos.PosX, from.PosY - pos.PosY];
      branch.angle = (Math.atan2(dy, dx) * 180) / Math.PI;
      branch.scaleX = Math.hypot(dx, dy) / branch.ensureComponent(Box).width;
      branch.scaleY = pos.PosX === 0 && from.PosX === 0 ? TRUNK_SCALE : 1;
    });
  }

  show(data: TalentNodeData): void {
    const { lv, unlocked, preUnlocked, preUnlockStates, isComplete, awaitsAdvert } = data;
    this.branches.forEach(({ children: [open, lit] }, index) => {
      open.active = preUnlockStates[index] === true && !unlocked;
      lit.active = preUnlockStates[index] === true && unlocked;
    });
    this.glow.active = unlocked;
    this.unlock.active = unlocked;
    this.lock.active = !unlocked;
    this.advertMark.active = awaitsAdvert;
    this.padlock.active = !awaitsAdvert;
    this.icon.material = unlocked || preUnlocked ? Material.NORMAL : Material.GREY;
    this.icon.color = unlocked ? WHITE : LOCKED_ICON_COLOR;
    this.talentName.text = data.talentName;
    this.talentName.color = unlocked ? WHITE : LOCKED_NAME_COLOR;
    this.lvLabel.text = `Lv.${lv}`;
    this.addDone.active = isComplete;
    this.addOpen.active = !isComplete && preUnlocked;
    this.addClosed.active = !isComplete && !preUnlocked;
    this.redPoint.active = data.isAffordable;
    if (this.shownLv !== null && lv > this.shownLv) popIn(this.medal, PULSE);
    this.shownLv = lv;
  }

  onClickIcon(): void {
    this.detailsAsked.emit();
  }

  onClickAdd(): void {
    this.activationAsked.emit();
  }
}

registerComponent("TalentNode", TalentNode, [
  "branches",
  "medal",
  "icon",
  "glow",
  "unlock",
  "lock",
  "advertMark",
  "padlock",
  "talentName",
  "lvLabel",
  "addOpen",
  "addClosed",
  "addDone",
  "redPoint",
]);
