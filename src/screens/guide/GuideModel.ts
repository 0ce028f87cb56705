import type { GuideRow } from "#data/rows";
import { ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";

/** Any other value is shown as a weak step. */
export enum GuideStepType {
  /** Only the target and the skip button can be touched. */
  Forced = 1,
  /** A tap beside the target ends the group. */
  Weak = 2,
}

export enum ContentOffset {
  Above = 1,
  Below = 2,
}

/** Both paths begin below the root of all screens. */
export interface GuidePaths {
  targetPath?: string;
  viewPath?: string;
}

export interface GuideStep extends GuidePaths {
  baseId: number;
  stepType: GuideStepType;
  content: string;
  contentOffset: ContentOffset;
}

/** The steps of the running group, and how far the player has come. */
export class GuideModel extends ModelBase {
  steps: GuideStep[] = [];
  currentIndex = 0;

  initGroup(rows: readonly GuideRow[]): void {
    this.currentIndex = 0;
    this.steps = [...rows]
      .sort((a, b) => a.step - b.step)
      .map((row) => ({
        baseId: row.id,
        stepType: row.type,
        content: row.content ?? "",
        contentOffset: row.content_offset ?? ContentOffset.Above,
        ...this.buildTargetPath(row),
      }));
  }

  get currentStep(): GuideStep | undefined {
    return this.steps[this.currentIndex];
  }

  get isLastStep(): boolean {
    return this.currentIndex >= this.steps.length - 1;
  }

  /** False on the last step. */
  advanceStep(): boolean {
    if (this.isLastStep) return false;
    this.currentIndex++;
    return true;
  }

  sendFinishCurrentStep(): void {
    const base_id = this.currentStep?.baseId;
    if (base_id) NetUtil.send(c2s_proto_id.c2s_guide_finish, { base_id });
  }

  buildTargetPath(row: GuideRow): GuidePaths {
    const viewPath = row.view_path?.trim() || undefined;
    const targetPath = [viewPath, row.btn_path ?? row.target].filter(Boolean).join("/") || undefined;
    return { targetPath, viewPath };
  }

  reset(): void {
    this.initGroup([]);
  }
}
