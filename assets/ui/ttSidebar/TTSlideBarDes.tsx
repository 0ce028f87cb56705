/*
 * Lays out a gift popup whose poster is the whole window. The two buttons share one place at its
 * foot: the one that leads to the sidebar shows first, and the one that claims the reward starts
 * inactive. The view has to switch them together, or they would overlap.
 */
import { TouchBlocker } from "#engine";
import { ViewType } from "#framework";
import { CloseButton, GoldButton, MainButton, Picture, PopIn } from "#kit";
import { fields } from "#prefab";
import { TTSlideBarDesView } from "#screens/welfare/sidebar/TTSlideBarDesView";

const view = fields(TTSlideBarDesView);

/** Only as large as its poster, so that a tap beside it reaches the mask. */
export default (
  <node width={560} height={760}>
    <TTSlideBarDesView type={ViewType.POPUP} maskClickable />
    <TouchBlocker />
    <PopIn />
    <Picture name="gift" of="img_xianshifuli" />
    <CloseButton x={266} y={366} click={view.close} />
    <MainButton bind={view.btnGo} click={view.onClickGo} y={-292} width={300} height={100}>
      前往
    </MainButton>
    <GoldButton bind={view.btnGet} click={view.onClickGet} y={-292} width={300} height={100} active={false}>
      领取奖励
    </GoldButton>
  </node>
);
