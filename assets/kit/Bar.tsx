import { ProgressBar, Sprite } from "#engine";
import { type Bind, fields, type NodeAttributes } from "#prefab";
import { Picture, piece } from "./Picture";

const progress = fields(ProgressBar);

interface BarProps extends Omit<NodeAttributes, "bind"> {
  /** Experience is blue, sacrifice ember, the hero's health green, that of foes red, all else gold. */
  of?: "exp" | "soul" | "hp" | "foe" | "gold";
  /** From 0 to 1, until code sets it. */
  progress?: number;
  bind?: Bind<ProgressBar>;
}

/** Width of the frame around the filling. */
const FRAME = 5;

export function Bar({ of = "gold", progress: ratio = 0, bind, children, width = 200, height = 32, ...node }: BarProps) {
  const length = width - 2 * FRAME;
  return (
    <node width={width} height={height} {...node}>
      <ProgressBar progress={ratio} total={length} bind={bind} />
      <Picture name="frame" of="resources:kit/bar" sliced width={width} height={height} />
      <node name="bar" x={-length / 2} width={length} height={height - 2 * FRAME} anchorX={0}>
        <Sprite frame={piece(`bar-${of}`)} mode="sliced" bind={progress.bar} />
      </node>
      {children}
    </node>
  );
}
