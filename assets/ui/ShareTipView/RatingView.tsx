/*
 * Lays out the popup that asks the player for a rating, with five stars above the request and two
 * buttons below.
 */
import { ViewType } from "#framework";
import { MainButton, Picture, PopIn, SideButton, Text, Window } from "#kit";
import { fields } from "#prefab";
import { RatingView } from "#screens/welfare/rating/RatingView";

const view = fields(RatingView);

/**
 * Steps from the middle star; times 76 they give x from -152 to 152, with 8 between stars that are
 * 68 wide.
 */
const STARS = [-2, -1, 0, 1, 2];

/**
 * The window gets no `close` of its own here, so the left button is what calls `view.close`, and
 * the right one calls `onClickGo`.
 */
export default (
  <node fill>
    <RatingView type={ViewType.POPUP} />
    <PopIn />
    <Window width={600} height={440} title="提示" titleWidth={340} />
    {STARS.map((place) => (
      <Picture name="star" of="common:icon/sign/star" x={place * 76} y={112} width={68} height={68} />
    ))}
    <Text y={10} size={28} lineHeight={42} width={440}>
      尊敬的勇者大人 可否请您给本游戏一点小小的评价
    </Text>
    <SideButton name="chanelBtn" click={view.close} x={-130} y={-130} width={232}>
      取消
    </SideButton>
    <MainButton name="goBtn" click={view.onClickGo} x={130} y={-130} width={232}>
      前往
    </MainButton>
  </node>
);
