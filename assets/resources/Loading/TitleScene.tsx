import { figurePlace, TITLE_VIEWS, type TitleLayer, titlePlace } from "#art/titleScene";
import { ClipPlayer, Skeleton, Sprite } from "#engine";
import { Drift } from "#framework";
import { Picture } from "#kit";
import { asset, picture } from "#prefab";
import { TitleScene } from "#startup/scene/TitleScene";

function Layer({ of }: { of: TitleLayer }) {
  const [, , width, height] = TITLE_VIEWS[of];
  return <Picture name={of} of={`texture/${of}`} {...titlePlace(of)} width={width} height={height} />;
}

interface FigureProps {
  of: Parameters<typeof figurePlace>[0];
  /** The speed of its animation, where 1 is the speed in a fight. */
  pace: number;
  scaleX?: number;
}

function Figure({ of, pace, scaleX }: FigureProps) {
  return (
    <node name={of} {...figurePlace(of)} scaleX={scaleX}>
      <Skeleton data={asset(`texture/${of}`, "skeleton")} animation="idle" loop timeScale={pace} />
    </node>
  );
}

/** Mankind's last fire between the angel and the colossus: the first thing that a player sees. */
export default (
  <node width={720} height={1280}>
    <TitleScene />
    <Layer of="sky" />
    <node name="stars" y={400} scale={0.22} width={3270} height={2600}>
      <Drift frame={picture("texture/flake")} count={36} speed={0} sway={0} />
    </node>
    <Layer of="moon" />
    <Figure of="angel" pace={0.3} />
    <Figure of="colossus" pace={0.36} scaleX={-1} />
    <Layer of="mist" />
    <node name="flakes" x={-190} y={90} width={340} height={560}>
      <Drift frame={picture("texture/flake")} count={24} speed={-16} />
    </node>
    <Layer of="rock" />
    <Figure of="hero" pace={0.8} />
    <node name="embers" x={200} y={60} width={320} height={620}>
      <Drift frame={picture("texture/ember")} count={28} speed={46} />
    </node>
    <Layer of="title" />
    <Layer of="rule" />
    <Layer of="orb" />
    <node name="flame" {...titlePlace("orb")}>
      <Sprite frame={picture("texture/flame_0")} sizeFrom="frame" />
      <ClipPlayer defaultClip={asset("texture/flame", "clip")} playOnLoad />
    </node>
  </node>
);
