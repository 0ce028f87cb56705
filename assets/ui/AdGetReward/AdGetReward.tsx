import { ViewType } from "#framework";
import { AdvertButton, colors, Picture, PopIn, Text, Window } from "#kit";
import { fields } from "#prefab";
import { AdGetRewardView } from "#screens/welfare/adGetReward/AdGetRewardView";

const view = fields(AdGetRewardView);

export default (
  <node fill>
    <AdGetRewardView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window width={600} height={700} title="免费获取" titleWidth={400} close={view.close} />
    <Picture name="bg" of="img_tianfudianbeijing" y={124} width={520} height={320} bindSprite={view.bg} />
    <Text
      bind={view.addLabel}
      x={236}
      y={4}
      align="right"
      font="count"
      size={56}
      color={colors.brassLight}
      on="scenery"
    >
      +1
    </Text>
    <Text y={-74} color={colors.boneDim}>
      观看视频获得
    </Text>
    <Text bind={view.resName} y={-122} font="title" size={40} spacing={4} color={colors.brassLight}>
      天赋点
    </Text>
    <AdvertButton name="adBtn" click={view.onClickAdBtn} y={-222} width={320} height={104}>
      免费获取
    </AdvertButton>
    <Text bind={view.timeLabel} y={-302} color={colors.boneDim}>
      今日剩余次数：10
    </Text>
  </node>
);
