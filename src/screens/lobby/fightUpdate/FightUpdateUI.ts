/*
 * Draws the combat power banner and counts from the old figure to the new one. `init` paints it
 * completely, while `refresh` can be called again on a living banner and repaints title and
 * pictures only if the direction turned. The banner does not remove itself: its owner feeds it
 * time through `tick` and asks `isEnd` when to destroy it.
 */
import { BundleName } from "#data";
import {
  type Color,
  Component,
  type GameNode,
  Label,
  parseColor,
  registerComponent,
  Sprite,
  type Tween,
  tween,
} from "#engine";
import { loadPicture, NumberUnitConverter } from "#framework";

const POWER_COLOR = parseColor("#FFD37F")!;
/**
 * Longer than the counting, so the final figure stands still for 0.9 seconds.
 */
const LIFE_SEC = 1.5;
const ROLL_SEC = 0.6;

interface Direction {
  title: string;
  sign: string;
  color: Color;
  background: string;
  arrow: string;
}

const RISE: Direction = {
  title: "战力提升",
  sign: "+",
  color: parseColor("#6AFF5B")!,
  background: "img_tisheng1",
  arrow: "img_tisheng2",
};
const FALL: Direction = {
  title: "战力下降",
  sign: "-",
  color: parseColor("#FF5B5B")!,
  background: "img_jiangdi1",
  arrow: "img_jiangdi2",
};

/** The banner that counts from the old combat power to the new one. */
export class FightUpdateUI extends Component {
  bg!: GameNode;
  arrow1!: GameNode;
  arrow2!: GameNode;
  currFight!: GameNode;
  changeFight!: GameNode;
  tipLabel!: GameNode;

  private life = 0;
  private direction: Direction | null = null;
  private roll: Tween | null = null;

  init(oldFight: number, currFight: number): void {
    this.node.active = true;
    this.refresh(oldFight, currFight, true);
  }

  /** Shows the new figures and starts the banner's lifetime anew. */
  refresh(oldFight: number, currFight: number, refreshStyle = false): void {
    this.life = 0;
    // An equal value would count as a rise, but the service filters those out beforehand.
    const direction = currFight >= oldFight ? RISE : FALL;
    if (refreshStyle || direction !== this.direction) this.paint(direction);
    // The sign comes from the direction, so the difference is written without its own: 250 to 200
    // gives "-" and 50.
    write(this.changeFight, `${direction.sign}${format(Math.abs(currFight - oldFight))}`, direction.color);
    this.rollTo(oldFight, currFight);
  }

  tick(deltaTime: number): void {
    this.life += deltaTime;
  }

  isEnd(): boolean {
    return this.life >= LIFE_SEC;
  }

  override onDestroy(): void {
    // Otherwise the counting could go on writing to a label that is gone.
    this.roll?.stop();
  }

  private paint(direction: Direction): void {
    this.direction = direction;
    write(this.tipLabel, direction.title, direction.color);
    showPicture(this.bg, direction.background);
    showPicture(this.arrow1, direction.arrow);
    showPicture(this.arrow2, direction.arrow);
  }

  private rollTo(from: number, to: number): void {
    // A change may arrive in the middle of counting; two tweens at once would fight over the same
    // label.
    this.roll?.stop();
    write(this.currFight, format(from), POWER_COLOR);
    // The tween moves this plain object, and each step copies its value to the label.
    const counter = { value: from };
    const label = this.currFight.findComponent(Label)!;
    this.roll = tween(counter, [{ to: { value: to }, sec: ROLL_SEC }], {
      onStep: () => {
        // Values in between are fractions, so 187.6 is shown as 187.
        label.text = format(Math.floor(counter.value));
      },
      onEnd: () => {
        label.text = format(to);
      },
    });
  }
}

const format = NumberUnitConverter.formatGeneral;

function write(node: GameNode, text: string, color: Color): void {
  // Expects a label to be found from the node; a prefab without one fails here.
  const label = node.findComponent(Label)!;
  label.text = text;
  label.color = color;
}

function showPicture(node: GameNode, name: string): void {
  loadPicture(node.findComponent(Sprite)!, BundleName.UI, `fightUpdate/${name}`, "keep");
}

registerComponent("FightUpdateUI", FightUpdateUI, ["bg", "arrow1", "arrow2", "currFight", "changeFight", "tipLabel"]);
