/*
 * Keeps the effects to announce, dropping those that are explicitly inactive or have no
 * description, since they would give an empty line.
 */
import { ModelBase } from "#framework";
import type { GemInlayEffectData } from "../gemParts";

export type AnnouncedEffect = Partial<GemInlayEffectData>;

export class GemAttrActModel extends ModelBase {
  effectList: AnnouncedEffect[] = [];

  /** An effect without `active` counts as reached. */
  setEffectList(effectList: readonly AnnouncedEffect[]): void {
    this.effectList = effectList.filter(({ active, desc }) => active !== false && desc);
  }
}
