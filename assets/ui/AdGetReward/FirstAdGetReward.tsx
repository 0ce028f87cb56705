import { ViewType } from "#framework";
import { AdvertButton, colors, KitSprite, Picture, PopIn, Rewards, Text, Window } from "#kit";
import { fields } from "#prefab";
import { FirstAdGetRewardView } from "#screens/welfare/firstAd/FirstAdGetRewardView";

const view = fields(FirstAdGetRewardView);

export default (
  <node fill>
    <FirstAdGetRewardView type={ViewType.POPUP} />
    <PopIn />
    <Window height={940} title="先人一步" close={view.close} />
    <Picture name="poster" of="img_wings" y={236} width={580} height={340}>
      <Text y={-120} x={-258} align="left" font="title" size={36} on="scenery">
        抢先获取
      </Text>
      <Text y={-118} x={-106} align="left" font="title" size={46} color={colors.crystal} on="scenery">
        翅膀
      </Text>
      <Text y={-120} x={-4} align="left" font="title" size={36} on="scenery">
        和
      </Text>
      <Text y={-118} x={40} align="left" font="title" size={46} color={colors.brassLight} on="scenery">
        大量资源!!
      </Text>
    </Picture>
    <KitSprite of="well" name="well" y={-30} width={580} height={160} />
    <Rewards bind={view.rewardNode} y={-30} gap={18} />
    <Text x={-110} y={-152} align="right" size={28} bold color={colors.emberLight}>
      预告：
    </Text>
    <Text x={-110} y={-152} align="left" size={28} bold>
      16关开启巅峰竞技场
    </Text>
    <Text y={-204} font="title" size={30} color={colors.brassLight}>
      看着干嘛，愣啊!!
    </Text>
    <AdvertButton name="adBtn" click={view.onClickAdBtn} y={-304} width={320} height={104}>
      立即获取
    </AdvertButton>
    <Text y={-400} size={26} bold color={colors.bad}>
      通过15关后礼包消失！！
    </Text>
  </node>
);
