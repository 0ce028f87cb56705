/*
 * Builds the daily gift popup: a chest before rays, a line of text, and a row with a go button, a
 * claim button and a claimed mark. The closed and the open chest stand in the same place, and the
 * view holds both, the open one inactive at first. The closed chest plays its clip as soon as it
 * loads.
 */
import { ClipPlayer, StackLayout } from "#engine";
import { RedDotType, ViewType } from "#framework";
import { Badge, Caption, Claimed, colors, GoldButton, Picture, PopIn, SideButton, Text, Window } from "#kit";
import { asset, fields } from "#prefab";
import { DayGiftView } from "#screens/activity/dayGift/DayGiftView";

const view = fields(DayGiftView);

/**
 * Shared by both buttons and the claimed mark, so one can take the place of another without moving
 * the row. Two of them with the gap take 240 + 28 + 240 = 508 of the window's 600.
 */
const BUTTON = { width: 240, height: 96 };

/**
 * Both chests have their anchor at the bottom edge, so the clip's squash and stretch work from the
 * ground up and the foot stays at y -40.
 */
export default (
  <node fill>
    <DayGiftView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window width={600} height={620} title="每日奖励" titleWidth={400} close={view.close} />
    <Picture name="rays" of="common:texture/rays" y={76} />
    <Picture bind={view.chest} of="texture/chest" y={-40} width={240} height={240} anchorY={0}>
      <ClipPlayer defaultClip={asset("chest", "clip")} playOnLoad />
    </Picture>
    <Picture bind={view.openChest} of="texture/chestOpen" y={-40} width={240} height={240} anchorY={0} active={false} />
    <Text y={-96} font="title" size={34} spacing={2} color={colors.brassLight}>
      宝箱领取免广告卡
    </Text>
    <node name="buttons" y={-208} height={BUTTON.height}>
      <StackLayout direction="row" gapX={28} resize />
      <SideButton bind={view.btnGo} click={view.onClickGo} {...BUTTON}>
        前往
      </SideButton>
      <GoldButton bind={view.btnGet} click={view.onClickGet} {...BUTTON}>
        <Caption on="gold">领取</Caption>
        <Badge ids={[RedDotType.welfare_5]} />
      </GoldButton>
      <Claimed bind={view.hadGet} size={32} active={false} {...BUTTON} />
    </node>
  </node>
);
