import { type GameNode, isValid } from "#engine";

/** A bounded stack of detached, inactive nodes. Nodes that were destroyed while idle are skipped. */
export class IdleNodes {
  readonly nodes: GameNode[] = [];

  constructor(private readonly capacity: number) {}

  /** The node that was put last, active again. */
  take(): GameNode | null {
    for (let node = this.nodes.pop(); node; node = this.nodes.pop()) {
      if (!isValid(node)) continue;
      node.active = true;
      return node;
    }
    return null;
  }

  /** @returns whether the node was newly kept; a full stack destroys it instead */
  put(node: GameNode): boolean {
    if (this.nodes.includes(node)) return false;
    if (this.nodes.length >= this.capacity) {
      node.destroy();
      return false;
    }
    node.active = false;
    node.detach();
    this.nodes.push(node);
    return true;
  }

  clear(): void {
    for (const node of this.nodes.splice(0)) node.destroy();
  }
}

export function resetTransform(node: GameNode): void {
  node.x = node.y = node.z = 0;
  node.scaleX = node.scaleY = node.scaleZ = 1;
  node.angle = 0;
}
