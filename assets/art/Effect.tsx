import { ClipPlayer, Layer, Sprite } from "#engine";
import { asset, type Children, type NodeAttributes, picture } from "#prefab";

interface EffectProps {
  /** The hit box of a skill, the room of a buff. */
  width: number;
  height: number;
  children: Children;
}

/** An effect of a fight: its pictures lie below the node "effect", which plays the clip "animation" beside the prefab. */
export function Effect({ width, height, children }: EffectProps) {
  const clip = asset("animation", "clip");
  return (
    <node width={width} height={height} layer={Layer.Battle}>
      <node name="effect" width={width} height={height}>
        <Sprite />
        <ClipPlayer clips={[clip]} defaultClip={clip} />
        {children}
      </node>
    </node>
  );
}

/** One picture of an effect, moved by the clip under its name. */
export function Part({ of, ...node }: NodeAttributes & { name: string; of: string }) {
  return (
    <node {...node}>
      <Sprite frame={picture(of)} sizeFrom={node.width === undefined ? "frame" : undefined} />
    </node>
  );
}
