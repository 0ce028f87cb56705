import { Button, Component, isValid, registerComponent } from "#engine";
import { type ArgsOf, type EventKey, EventTrigger } from "../events/EventTrigger";
import { GameEvent } from "../events/GameEvent";
import { ViewState, ViewType } from "./viewEnums";

export interface IViewModel {
  dispose?(): void;
}

/** What a view needs of its show and hide animations. Each callback is for the next playback only. */
export interface IAnimation {
  onStart(callback: () => void): void;
  onEnd(callback: () => void): void;
  play(): void;
}

/** What a view needs of the screen manager. */
interface ViewManager {
  closeView(view: ViewBase): Promise<void>;
  onViewDestroyed(view: ViewBase): void;
}

const boundViewModel = Symbol("view-model class");

/**
 * Names the view-model class that a view makes for itself. Derived classes inherit it.
 *
 * ```ts
 * @BindViewModel(MailViewModel)
 * export class MailView extends ViewBase<MailViewModel, { mail: Mail }> {}
 * ```
 */
export function BindViewModel<VM extends IViewModel>(viewModel: new () => VM) {
  return (view: abstract new () => ViewBase<VM>): void => {
    Object.defineProperty(view, boundViewModel, { value: viewModel });
  };
}

/**
 * Base of the component on the root of every screen. `ViewService` sets `param`, then calls `create` once and `show` at
 * each opening; `hide` ends in the destruction of the node.
 */
export abstract class ViewBase<VM extends IViewModel = IViewModel, Param extends object = object> extends Component {
  /** The layer; popups and dialogs are dimmed behind. */
  type = ViewType.FULL;
  /** Does a tap on the dim mask close this popup? */
  maskClickable = false;

  vm: VM | null = null;
  /** What the opener passed, anew at each opening. */
  param = {} as Param;
  state = ViewState.NONE;
  EnterAnimation: IAnimation | null = null;
  ExitAnimation: IAnimation | null = null;

  /** Set by the screen manager. */
  manager: ViewManager | null = null;

  get IsMaskClickable(): boolean {
    return this.maskClickable;
  }

  createViewModel(): VM {
    const ViewModel = (this.constructor as { [boundViewModel]?: new () => VM })[boundViewModel];
    if (!ViewModel) throw new Error("[ViewBase] 未绑定 ViewModel 构造函数。请使用 @BindViewModel(...) 装饰器绑定。");
    return new ViewModel();
  }

  get viewModel(): VM {
    if (!this.vm) throw new Error("[ViewBase] 尚未 init()。");
    return this.vm;
  }

  create(): void {
    this.state = ViewState.CREATE_BEGIN;
    this.requireOnDestroy();
    this.vm = this.createViewModel();
    this.onCreate();
    this.state = ViewState.CREATE_END;
  }

  /** One-time set-up: bind observables, subscribe to events. `param` is already there. */
  abstract onCreate(): void;

  /** Calls `handler` at each of these events until the view is destroyed. */
  protected listen<E extends EventKey>(events: E | readonly E[], handler: (...args: ArgsOf<E>) => void): void {
    for (const event of [events].flat() as E[]) EventTrigger.on(event, handler, this);
  }

  /**
   * For a screen that keeps its own copy of the server's data: calls `request` now and after every resume, because
   * answers and pushes are lost with the connection. The player's info is the first answer of a resumed session.
   */
  protected keepUpToDate(request: () => void): void {
    this.listen(GameEvent.PlayerInfoUpdate, () => request());
    request();
  }

  /** Closes this instance only, so it is harmless after the screen has been closed or replaced. Buttons can call it. */
  close(): void {
    this.manager?.closeView(this);
  }

  show(): void {
    this.doShow();
  }

  protected doShow(): void {
    this.state = ViewState.VISIBLE;
    this.onShow();
    const animation = this.EnterAnimation;
    if (!animation) {
      this.state = ViewState.READY;
      return;
    }
    animation.onStart(() => {
      this.state = ViewState.ENTER_ANIMATION_ING;
    });
    animation.onEnd(() => {
      this.state = ViewState.READY;
    });
    animation.play();
  }

  /** At every opening, also of a screen that is open already. */
  onShow(): void {}

  hide(): void {
    this.doHide();
  }

  protected doHide(): void {
    const animation = this.ExitAnimation;
    // A hidden screen skips its animation: a clip would not advance until it is shown again.
    if (!animation || !this.node.shown) {
      this.leave();
      return;
    }
    // The second tap of a double tap must not act again while the screen fades.
    for (const button of this.node.findComponents(Button)) button.enabled = false;
    this.node.on("end", (touch) => touch.stop(), this, true);
    animation.onStart(() => {
      this.state = ViewState.EXIT_ANIMATION_ING;
    });
    animation.onEnd(() => this.leave());
    animation.play();
  }

  private leave(): void {
    this.state = ViewState.INVISIBLE;
    try {
      this.onHide();
    } finally {
      // A closed screen must not stay on the display, whatever its hook did.
      this.doDismiss();
    }
  }

  /** After the hide animation, before the node is destroyed. */
  onHide(): void {}

  protected doDismiss(): void {
    this.state = ViewState.DISMISS_BEGIN;
    this.onDismiss();
    this.state = ViewState.DISMISS_END;
  }

  protected onDismiss(): void {
    if (isValid(this.node)) this.node.destroy();
  }

  /** Overriding classes call this one too. */
  override onDestroy(): void {
    this.manager?.onViewDestroyed(this);
    this.vm?.dispose?.();
    this.vm = null;
  }
}

// Abstract: prefabs name the derived classes, which take these stored fields along.
registerComponent("ViewBase", ViewBase, ["type", "maskClickable"]);
