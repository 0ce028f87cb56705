import { Box, Opacity, Sprite } from "#engine";
import { RichToast } from "#framework";
import { Rich } from "#kit";
import { fields, picture } from "#prefab";

const toast = fields(RichToast);

/** The height is the step by which toasts stack. */
export default (
  <node width={420} height={60}>
    <RichToast duration={1} delay={0.6} />
    <Opacity bind={toast.uiOpacity} />
    <node name="outline">
      <Box bind={toast.outlineTransform} width={420} height={58} />
      <Sprite frame={picture("texture/outline")} mode="sliced" />
    </node>
    <node name="inner">
      <Box bind={toast.innerTransform} width={410} height={48} />
      <Sprite frame={picture("texture/inner")} mode="sliced" />
    </node>
    <Rich name="richText" bind={toast.richText} size={26} lineHeight={36} bold />
  </node>
);
