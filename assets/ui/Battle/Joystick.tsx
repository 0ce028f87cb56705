/*
 * Lays out the joystick and hands its touch area, base and stick to Joystick2D. The touch area is
 * 720 by 640, far larger than the ring of 270, so a thumb need not hit the ring.
 */
import { Joystick2D } from "#framework";
import { KitSprite } from "#kit";
import { fields } from "#prefab";

const joystick = fields(Joystick2D);

/** A thumb stick for the lower half of the screen. */
export default (
  <node width={720} height={640}>
    <node name="root">
      <Joystick2D />
      <node name="touchArea" bind={joystick.touchArea} width={720} height={640}>
        <node name="main" bind={joystick.main} y={-120} width={270} height={270}>
          <KitSprite of="skill-passive" name="ring" width={270} height={270} />
          <KitSprite of="medal" name="stick" bind={joystick.stick} width={110} height={110} />
        </node>
      </node>
    </node>
  </node>
);
