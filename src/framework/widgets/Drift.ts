import { Box, Component, GameNode, Opacity, registerComponent, Sprite, type SpriteFrame } from "#engine";

/** Irrational steps scatter any number of particles evenly, and the same way every time. */
const SCATTER = { x: 0.618034, y: 0.754878, size: 0.569841 };
/** The fraction of the path over which particles fade in, and fade out. */
const FADE = 0.2;

const scattered = (i: number, step: number): number => (i * step) % 1;

/** Sparks, snow or dust that cross the box of this node for ever. */
export class Drift extends Component {
  frame: SpriteFrame | null = null;
  count = 20;
  /** Units per second, upwards; below 0 they sink. */
  speed = 40;
  /** How far they swing to the sides. */
  sway = 16;

  private readonly particles: { node: GameNode; opacity: Opacity }[] = [];
  private time = 0;

  override onLoad(): void {
    for (let i = 0; i < this.count; i++) {
      const node = new GameNode("particle");
      node.layer = this.node.layer;
      const scale = 0.5 + scattered(i, SCATTER.size) * 0.8;
      node.scaleX = scale;
      node.scaleY = scale;
      const sprite = node.addComponent(Sprite);
      sprite.sizeFrom = "frame";
      sprite.frame = this.frame;
      const opacity = node.addComponent(Opacity);
      this.node.add(node);
      this.particles.push({ node, opacity });
    }
    this.place();
  }

  override update(dt: number): void {
    this.time += dt;
    this.place();
  }

  private place(): void {
    const { width, height } = this.node.ensureComponent(Box);
    const { time, speed, sway, particles } = this;
    for (let i = 0; i < particles.length; i++) {
      const { node, opacity } = particles[i]!;
      // Small ones are far away and slow.
      const way = scattered(i, SCATTER.y) + (time * speed * (0.4 + node.scaleX * 0.6)) / height;
      const ratio = way - Math.floor(way);
      node.x = (scattered(i, SCATTER.x) - 0.5) * width + Math.sin(time * 0.9 + i) * sway;
      node.y = (ratio - 0.5) * height;
      const flicker = 0.75 + 0.25 * Math.sin(time * 5 + i * 2);
      opacity.opacity = 255 * flicker * Math.min(1, ratio / FADE, (1 - ratio) / FADE);
    }
  }
}

registerComponent("Drift", Drift, ["frame", "count", "speed", "sway"]);
