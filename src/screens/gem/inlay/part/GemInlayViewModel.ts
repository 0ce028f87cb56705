import { type Color, parseColor } from "#engine";
import { BindModel, ViewModelBase } from "#framework";
import type { GemInlayEffectData } from "../gemParts";
import { GemInlayModel } from "./GemInlayModel";

const EFFECT_ACTIVE_COLOR = parseColor("#86FB7A")!;
const EFFECT_INACTIVE_COLOR = parseColor("#C46565")!;

const keyOf = ({ totalLvText, desc }: GemInlayEffectData): string => `${totalLvText}|${desc}`;

@BindModel(GemInlayModel)
export class GemInlayViewModel extends ViewModelBase<GemInlayModel> {
  /** The effects that the player knows to be reached; null before the part has been shown. */
  private knownEffects: Set<string> | null = null;

  readonly refreshData = (posType: number) => this.model.refreshData(posType);
  readonly oneKeyInlay = () => this.model.oneKeyInlay();
  readonly oneKeyTakeOff = () => this.model.oneKeyTakeOff();

  get pageData() {
    return this.model.pageData;
  }

  /** The same wording on every part. */
  get totalGemLvText(): string {
    return `武器宝石总等级：${this.pageData?.totalGemLv ?? 0}`;
  }

  getEffectColor({ active }: GemInlayEffectData): Color {
    return active ? EFFECT_ACTIVE_COLOR : EFFECT_INACTIVE_COLOR;
  }

  /** Effects that are already reached when a part is shown are not announced. */
  forgetEffects(): void {
    this.knownEffects = null;
  }

  /** The effects reached since the last call, each once. */
  takeNewEffects(): GemInlayEffectData[] {
    const known = this.knownEffects;
    const reached = this.pageData?.effects.filter(({ active }) => active) ?? [];
    this.knownEffects = new Set(reached.map(keyOf));
    return known ? reached.filter((effect) => effect.desc && !known.has(keyOf(effect))) : [];
  }
}
