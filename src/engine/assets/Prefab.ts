import type { GameNode } from "../GameNode";
import type { NamedAssets } from "./AssetRef";
import { innerPrefab, instantiate, type Plan, planTree } from "./plan";

/** A node as prefabs and scenes store it. */
export interface NodeFile {
  id?: number;
  name?: string;
  /** "bundle path" of a prefab nested here. The other members override or extend its own. */
  prefab?: string;
  active?: boolean;
  layer?: number;
  x?: number;
  y?: number;
  z?: number;
  scaleX?: number;
  scaleY?: number;
  scaleZ?: number;
  angle?: number;
  components?: ComponentFile[];
  children?: NodeFile[];
}

export type ComponentFile = { class: string } & Record<string, unknown>;

/** A tree of nodes that can be made any number of times. */
export class Prefab {
  /** The size of the root's `Box`. */
  readonly width: number;
  readonly height: number;
  private plan: Plan | null = null;

  constructor(
    readonly name: string,
    readonly file: NodeFile,
    readonly named: NamedAssets,
  ) {
    const box = file.components?.find((component) => component.class === "Box") as Partial<Prefab> | undefined;
    const inner = file.prefab === undefined ? undefined : innerPrefab(file.prefab, named);
    this.width = box?.width ?? inner?.width ?? 100;
    this.height = box?.height ?? inner?.height ?? 100;
  }

  /** Instantiates a detached subtree. Fast: everything that can be resolved in advance is resolved once. */
  create(): GameNode {
    this.plan ??= planTree(this);
    return instantiate(this.plan);
  }
}
