/*
 * Shows a skill or a filler in a list and turns raw touches into one of two callbacks. A touch
 * starts a timer; whichever comes first, its end or the timeout, decides between tap and long
 * press. Both outcomes clear the same flag, so one touch never reports both.
 */
import type { SkillRow } from "#data";
import { Button, type GameNode, type Label, registerComponent, type Sprite } from "#engine";
import { Item } from "#framework";
import { loadSkillIcon } from "../skills";

export interface TalentSkillItemData {
  /** Null for a filler. */
  cfg: SkillRow | null;
  isEquip: boolean;
  onClickDetail?(): void;
  onLongPressDetail?(): void;
}

/** A skill in the loadout's list, which tells a tap from a long press. */
export class SkillItem extends Item<TalentSkillItemData> {
  /**
   * Letting go after 0.3 seconds is a tap; holding for 0.6 has already fired the long press at
   * 0.5.
   */
  static readonly LONG_PRESS_SECONDS = 0.5;

  icon!: Sprite;
  /** The icon and labels; hidden on a filler. */
  skill!: GameNode;
  skillName!: Label;
  skillLv!: Label;
  isEquip!: GameNode;
  unLock!: GameNode;

  private data: TalentSkillItemData | null = null;
  /** True from touch start until the press counts as long. */
  private isTapping = false;

  override onLoad(): void {
    this.node.on("start", this.onTouchStart, this);
    this.node.on("end", this.onTouchEnd, this);
    // A cancelled touch ends the press without reporting a tap.
    this.node.on("cancel", this.endPress, this);
  }

  override onDisable(): void {
    // Stops the timer, so a row hidden during a press does not report a long press later.
    this.endPress();
  }

  override init(data: TalentSkillItemData): void {
    const { cfg } = data;
    this.data = data;
    // A press begun on the previous skill must not open the details of the new one.
    this.endPress();
    this.node.ensureComponent(Button).interactable = cfg !== null;
    this.skill.active = cfg !== null;
    this.unLock.active = cfg === null;
    this.isEquip.active = data.isEquip;
    this.skillName.text = cfg?.name ?? "";
    this.skillLv.text = cfg ? `Lv.${cfg.lv}` : "";
    loadSkillIcon(this.icon, cfg?.icon);
  }

  private onTouchStart(): void {
    this.isTapping = true;
    this.after(SkillItem.LONG_PRESS_SECONDS, this.onLongPress);
  }

  private onTouchEnd(): void {
    // False once the long press has fired, so letting go afterwards reports nothing more.
    if (this.isTapping) this.data?.onClickDetail?.();
    this.endPress();
  }

  /**
   * An arrow function in a field keeps `this` and gives cancel the same reference that the timer
   * was started with.
   */
  private readonly onLongPress = (): void => {
    this.isTapping = false;
    this.data?.onLongPressDetail?.();
  };

  private endPress(): void {
    this.isTapping = false;
    this.cancel(this.onLongPress);
  }
}

registerComponent("SkillItem", SkillItem, ["icon", "skill", "skillName", "skillLv", "isEquip", "unLock"]);
