import type { ModelBase } from "./ModelBase";

const boundModel = Symbol("model class");

/**
 * Names the model class that a view-model makes for itself. Derived classes inherit it.
 *
 * ```ts
 * @BindModel(MailModel)
 * export class MailViewModel extends ViewModelBase<MailModel> {}
 * ```
 */
export function BindModel<M extends ModelBase>(model: new () => M) {
  return (viewModel: abstract new () => ViewModelBase<M>): void => {
    Object.defineProperty(viewModel, boundModel, { value: model });
  };
}

type PropertyListener = (property: string, value: unknown) => void;

/** Base of a screen's view-model, which holds the screen's logic and reaches the model. */
export class ViewModelBase<M extends ModelBase = ModelBase> {
  readonly model: M;
  private propertyListeners: readonly PropertyListener[] = [];

  constructor() {
    const Model = (this.constructor as { [boundModel]?: new () => M })[boundModel];
    if (!Model) throw new Error("[ViewModelBase] 未绑定 Model 构造函数。请使用 @BindModel(...) 装饰器绑定。");
    this.model = new Model();
  }

  /** Called once, when the view is destroyed. */
  dispose(): void {}

  showToast(message: string | null | undefined): void {
    this.model.showToast(message);
  }

  logDebug(tag: string, ...values: unknown[]): void {
    this.model.logDebug(tag, ...values);
  }

  logInfo(tag: string, ...values: unknown[]): void {
    this.model.logInfo(tag, ...values);
  }

  logWarn(tag: string, ...values: unknown[]): void {
    this.model.logWarn(tag, ...values);
  }

  logError(tag: string, ...values: unknown[]): void {
    this.model.logError(tag, ...values);
  }

  addPropertyChangedListener(listener: PropertyListener): void {
    this.propertyListeners = [...this.propertyListeners, listener];
  }

  removePropertyChangedListener(listener: PropertyListener): void {
    this.propertyListeners = this.propertyListeners.filter((held) => held !== listener);
  }

  notifyPropertyChanged(property: string, value: unknown): void {
    for (const listener of this.propertyListeners) listener(property, value);
  }
}
