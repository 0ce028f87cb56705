import { type GameNode, Mask } from "#engine";
import type { Bind, NodeAttributes } from "#prefab";
import { KitSprite, Picture } from "../Picture";

interface HeroStageProps extends NodeAttributes {
  /** The node at the hero's feet. */
  role: Bind<GameNode>;
}

const HEIGHT = 400;

/** The niche in which the hero stands. */
export function HeroStage({ role, children, ...node }: HeroStageProps) {
  return (
    <Picture name="stage" of="ui:Role/texture/niche" width={720} height={HEIGHT} {...node}>
      <node bind={role} y={-144} scale={0.51} />
      {children}
    </Picture>
  );
}

/** The same, sunk into a window: 620 x 384. */
export function FramedHeroStage({ role, children, ...node }: HeroStageProps) {
  return (
    <KitSprite of="well" name="frame" width={620} height={384} {...node}>
      <node name="view" width={604} height={368}>
        <Mask />
        <HeroStage role={role} scale={0.92} />
      </node>
      {children}
    </KitSprite>
  );
}
