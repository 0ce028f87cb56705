import { Camera, Layer } from "#engine";

/** Back to front; loot is never hidden by the monster that dropped it. All have their origin at the screen's bottom. */
const LAYERS = ["MapLayer", "EnenyLayer", "PlayerLayer", "FloorLayer", "EffectLayer", "TxtLayer"];

/** The battle scene. Its camera draws before the screens, so that they lie on top. */
export default (
  <node name="Game" layer={Layer.Battle}>
    <node name="map">
      <node name="Camera" y={640}>
        <Camera orthoHeight={640} layers={[Layer.Battle]} priority={-1} />
      </node>
      <node name="Layer">
        {LAYERS.map((name) => (
          <node name={name} width={720} height={1280} anchorY={0} />
        ))}
      </node>
      <prefab name="battleInfoNode" of="battle:prefab/battleInfoNode" />
    </node>
  </node>
);
