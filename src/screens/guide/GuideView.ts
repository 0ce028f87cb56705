import type { GuideRow } from "#data/rows";
import {
  type GameNode,
  type Label,
  type Point,
  registerComponent,
  type Step,
  stopTweens,
  type Timer,
  type TouchInfo,
  type TouchListener,
  timers,
  touches,
  tween,
} from "#engine";
import { BindViewModel, logger, ViewBase } from "#framework";
import { GuideMask } from "./GuideMask";
import { type GuideStep, GuideStepType } from "./GuideModel";
import { GuideTextBox } from "./GuideTextBox";
import { GuideViewModel } from "./GuideViewModel";
import {
  canTapAt,
  centerOf,
  findGuideTarget,
  getMissingTarget,
  getTargetRect,
  isAutoBattleOn,
  type Rect,
  VIEW_ROOT,
} from "./guideTargets";

interface GuideParam {
  group: number;
  steps: readonly GuideRow[];
  /** The group has waited for the automatic loop. */
  isHeldUp?: boolean;
  /** Called exactly once, when the overlay is destroyed. */
  onClosed?: () => void;
}

declare module "#framework" {
  interface ScreenParams {
    GuideView: GuideParam;
  }
}

const log = logger("GuideView");

/** From the moment the target is ready until the step is drawn, so that its screen has settled. */
const ANIM_DELAY = 350;
const WAIT_INTERVAL = 200;
/** The period of the warning while the target is missing. */
const WAIT_TIMEOUT = 30_000;
/** How long a group that the automatic loop has held up waits for a missing target. */
const HELD_UP_TIMEOUT = 15_000;

const FINGER_WITHOUT_TARGET: Point = { x: 0, y: -200 };
const FINGER_BOUNCE: Step[] = [
  { by: { y: -15 }, sec: 0.6, ease: "sineInOut" },
  { by: { y: 15 }, sec: 0.6, ease: "sineInOut" },
];

/**
 * Shows one tutorial group, step by step, over the game's own screens. The player taps the real target through a hole
 * in the mask. While a target is awaited, nothing is shown and nothing is blocked.
 */
@BindViewModel(GuideViewModel)
export class GuideView extends ViewBase<GuideViewModel, GuideParam> {
  bg!: GameNode;
  descLabel!: Label;
  finger!: GameNode;
  btnJump!: GameNode;
  guideMask!: GameNode;
  guideAni!: GameNode;

  private mask!: GuideMask;
  private textBox!: GuideTextBox;
  /** A step is in one phase at a time, and each phase has one timer: waiting, about to be drawn, or shown. */
  private timer: Timer | null = null;
  private listenerOffs: (() => void)[] = [];
  private _onClosed: GuideParam["onClosed"];
  private isHeldUp = false;

  onCreate(): void {
    this.mask = new GuideMask(this.guideMask);
    this.textBox = new GuideTextBox(this.bg, this.descLabel);
    this.hideGuideVisuals();
  }

  override onShow(): void {
    const { group, steps = [], isHeldUp = false, onClosed } = this.param;
    this.isHeldUp = isHeldUp;
    this._onClosed = onClosed;
    log.info("onShow, steps:", steps.length, "group:", group);
    if (steps.length === 0) {
      log.warn("没有引导步骤数据");
      return;
    }
    this.viewModel.initGroup(steps);
    this.renderStep();
  }

  onBtnJump(): void {
    this.endPhase();
    this.viewModel.onSkip();
  }

  override onDestroy(): void {
    if (this.vm) log.info(`onDestroy index=${this.progress}`);
    const onClosed = this._onClosed;
    this._onClosed = undefined;
    this.endPhase();
    super.onDestroy();
    try {
      onClosed?.();
    } catch (error) {
      log.warn("onClosed ignored:", error);
    }
  }

  private get progress(): string {
    return `${this.viewModel.currentIndex + 1}/${this.viewModel.stepCount}`;
  }

  // Waiting for the target

  private renderStep(): void {
    this.endPhase();
    this.hideGuideVisuals();
    const step = this.viewModel.currentStep;
    if (!step) {
      this.viewModel.completeGroup();
      return;
    }
    log.info(`renderStep index=${this.progress}, type=${step.stepType}, target=${step.targetPath ?? ""}`);
    const missing = getMissingTarget(step);
    if (missing) {
      log.info(`等待${missing}出现`);
      this.waitForCurrentStepTarget(step);
    } else {
      this.scheduleDelayedRender(step);
    }
  }

  /**
   * Never skips the step, and gives up only a group that has begun and that the automatic loop has held up. Meanwhile
   * the player may have done what the step asks for, or a battle may have closed its screen, and all later groups would
   * wait in vain.
   */
  private waitForCurrentStepTarget(step: GuideStep): void {
    let waited = 0;
    this.endPhase();
    this.timer = timers.every(WAIT_INTERVAL, () => {
      this.isHeldUp ||= isAutoBattleOn();
      waited = isAutoBattleOn() ? 0 : waited + WAIT_INTERVAL;
      const missing = getMissingTarget(step);
      if (!missing) {
        log.info("当前步骤目标已出现");
        this.scheduleDelayedRender(step);
      } else if (this.isHeldUp && this.viewModel.currentIndex > 0 && waited >= HELD_UP_TIMEOUT) {
        log.info(`等待${missing}超时，结束被自动战斗推迟的引导组`);
        this.endPhase();
        this.viewModel.completeGroup();
      } else if (waited >= WAIT_TIMEOUT) {
        log.warn(`等待${missing}超时，继续等待，不自动跳过当前步骤`);
        waited = 0;
      }
    });
  }

  private scheduleDelayedRender(step: GuideStep): void {
    this.endPhase();
    // In frame time: on a slow device the clock runs out before the target's screen has even been laid out.
    const render = () => this.doRender(step);
    this.after(ANIM_DELAY / 1000, render);
    this.timer = { cancel: () => this.cancel(render) };
  }

  private doRender(step: GuideStep): void {
    const missing = getMissingTarget(step);
    if (missing) {
      log.info(`渲染前${missing}暂不可用，继续等待`);
      this.waitForCurrentStepTarget(step);
    } else {
      this.showGuide(step, step.targetPath ? findGuideTarget(VIEW_ROOT + step.targetPath) : null);
    }
  }

  // Showing a step

  private showGuide({ stepType }: GuideStep, target: GameNode | null): void {
    const { content, contentOffset, showBtnJump } = this.viewModel;
    const screen = getTargetRect(this.node, this.node);
    const hole = target && getTargetRect(target, this.node);
    this.textBox.show(content, contentOffset, screen, hole);
    this.btnJump.active = showBtnJump;
    this.showFinger(hole ? centerOf(hole) : FINGER_WITHOUT_TARGET);
    if (target && hole) {
      this.drawMaskWithHole(screen, hole);
      this.listenToTap(target, (touch) => this.onTargetTapped(touch, stepType));
      this.watchTarget(target, screen, hole);
    }
    if (stepType === GuideStepType.Forced) return;
    for (const outside of target ? this.mask.blockers : [this.node]) {
      this.listenToTap(outside, (touch) => this.onWeakGuideOutsideClose(touch));
    }
  }

  private showFinger(at: Point): void {
    Object.assign(this.finger, at, { active: true });
    tween(this.finger, FINGER_BOUNCE, { repeat: Number.POSITIVE_INFINITY });
  }

  private drawMaskWithHole(screen: Rect, hole: Rect): void {
    const { x, y } = centerOf(hole);
    this.mask.show(screen, hole);
    Object.assign(this.guideAni, { x, y, active: true });
    const size = [hole.right - hole.left, hole.top - hole.bottom];
    log.info(`矩形镂空: pos=(${[x, y].map(Math.round).join(",")}) hole=(${size.map(Math.round).join("x")})`);
  }

  /**
   * The hole stays where it was drawn. But a mask around a target that has gone or is covered, by a battle or a dialog,
   * would lock the player out of the game: then the step begins anew. So it does when the window is resized, or the
   * automatic loop is switched on.
   */
  private watchTarget(target: GameNode, screen: Rect, hole: Rect): void {
    const center = centerOf(hole);
    const { x, y } = this.node.toWorld(center.x, center.y, center);
    this.timer = timers.every(WAIT_INTERVAL, () => {
      const { right, top } = getTargetRect(this.node, this.node);
      const isResized = Math.abs(right - screen.right) + Math.abs(top - screen.top) >= 1;
      if (isResized || isAutoBattleOn() || !canTapAt(target, x, y)) this.renderStep();
    });
  }

  /** The next step is looked up from a timer, after the target's own action has opened or closed its screens. */
  private onTargetTapped(touch: TouchInfo, stepType: GuideStepType): void {
    log.info("目标节点被点击，推进引导, type:", stepType);
    if (stepType !== GuideStepType.Forced) touch.stop();
    this.endPhase();
    if (!this.viewModel.onInteractionComplete()) return;
    this.timer = timers.after(0, () => this.renderStep());
    // A second tap would close or answer the popup that this one opens, and the next step would wait for it in vain.
    touches.ignoreDoubleTap(touch.node);
  }

  private onWeakGuideOutsideClose(touch: TouchInfo): void {
    touch.stop();
    this.endPhase();
    this.viewModel.completeGroup();
  }

  private listenToTap(node: GameNode, listener: TouchListener): void {
    node.on("end", listener);
    this.listenerOffs.push(() => node.off("end", listener));
  }

  private endPhase(): void {
    this.timer?.cancel();
    this.timer = null;
    for (const off of this.listenerOffs.splice(0)) off();
  }

  private hideGuideVisuals(): void {
    stopTweens(this.finger);
    this.mask.hide();
    this.textBox.hide();
    for (const node of [this.finger, this.guideAni, this.btnJump]) node.active = false;
  }
}

registerComponent("GuideView", GuideView, ["bg", "descLabel", "finger", "btnJump", "guideMask", "guideAni"]);
