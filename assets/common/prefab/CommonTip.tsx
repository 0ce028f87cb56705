/*
 * Lays out a popup that asks for a yes or a no. Title, text and both buttons are bound to fields
 * of the view, and each button calls its own handler there.
 */
import { TouchBlocker } from "#engine";
import { CommonTipView, ViewType } from "#framework";
import { MainButton, Rich, SideButton, Window } from "#kit";
import { fields } from "#prefab";

/**
 * The bindings below go by the member names of the view, so a renamed member, canelBtn included,
 * has to be renamed here too.
 */
const view = fields(CommonTipView);

/** A stray tap must not lose the answer, so the mask doesn't close it. */
export default (
  <node fill>
    <CommonTipView type={ViewType.POPUP} />
    <TouchBlocker />
    <Window width={580} height={400} title="温馨提示" titleWidth={380} bindTitle={view.title} />
    <Rich bind={view.tip} y={30} size={26} lineHeight={38} maxWidth={480} />
    <SideButton bind={view.canelBtn} click={view.onClickCanel} x={-120} y={-124}>
      取消
    </SideButton>
    <MainButton bind={view.sureBtn} click={view.onClickSure} x={120} y={-124}>
      确认
    </MainButton>
  </node>
);
