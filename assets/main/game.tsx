import { ECSManager } from "#battle/driver";
import { Camera, Canvas } from "#engine";
import { Launcher } from "#startup/Launcher";

/** The launch scene. Everything else is made by code. */
export default (
  <node>
    <node name="UI" width={720} height={1280}>
      <Canvas />
    </node>
    <node name="ECSManager">
      <ECSManager />
    </node>
    <node name="Launcher">
      <Launcher />
    </node>
    <node name="Camera">
      <Camera fitView />
    </node>
  </node>
);
