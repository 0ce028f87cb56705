import { type Color, Sprite } from "#engine";
import { type Bind, type Children, type NodeAttributes, picture } from "#prefab";
import slices from "../resources/kit/slices.json";

interface PictureProps extends NodeAttributes {
  /** "bundle:path", or a path beside the prefab. */
  of?: string;
  color?: Color;
  /** Keeps the corners when the picture is stretched. Pieces of the kit know it by themselves. */
  sliced?: boolean;
  bindSprite?: Bind<Sprite>;
}

/** A picture, in its own size unless the node has one. Without `of` it waits for code to fill it. */
export function Picture({ of, color, sliced, bindSprite, children, ...node }: PictureProps) {
  const sized = node.width !== undefined || node.height !== undefined || node.fill;
  return (
    <node {...node}>
      <Sprite
        frame={of ? picture(of) : undefined}
        color={color}
        mode={sliced ? "sliced" : undefined}
        sizeFrom={sized ? undefined : "frame"}
        bind={bindSprite}
      />
      {children}
    </node>
  );
}

/** The drawings in `assets/resources/kit/`. */
export type KitSpriteName =
  | "avatar"
  | "close"
  | "dot"
  | "down"
  | "emblem"
  | "highlight"
  | "lock"
  | "medal"
  | "panel"
  | "pill"
  | "plate"
  | "slot"
  | "tabbar"
  | "title"
  | "up"
  | "well"
  | "worn"
  | `quality-${1 | 2 | 3 | 4 | 5 | 6 | 7 | 8}`
  | `skill-${"active" | "passive"}`;

export const piece = (name: string) => picture(`resources:kit/${name}`);

export const isSliced = (name: string) => name in slices;

interface KitSpriteProps extends NodeAttributes {
  of: KitSpriteName;
  children?: Children;
}

/** Pieces that are only ever stretched to the side. */
const HEIGHTS: Partial<Record<KitSpriteName, number>> = { pill: 48, tabbar: 140, title: 96, worn: 30 };

/** A drawing of the kit. `plate` is raised, `well` is sunk; never put more than these two into each other. */
export function KitSprite({ of, ...node }: KitSpriteProps) {
  const height = node.width === undefined ? undefined : HEIGHTS[of];
  return <Picture of={`resources:kit/${of}`} sliced={isSliced(of)} height={height} {...node} />;
}
