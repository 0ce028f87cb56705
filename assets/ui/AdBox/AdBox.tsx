import { Skeleton } from "#engine";
import { ViewType } from "#framework";
import { AdvertButton, colors, KitSprite, List, Picture, PopIn, Text, Window } from "#kit";
import { asset, fields } from "#prefab";
import { AdBoxView } from "#screens/welfare/adBox/AdBoxView";

const view = fields(AdBoxView);

export default (
  <node fill>
    <AdBoxView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window width={640} height={860} title="超级宝箱补给" titleWidth={480} close={view.close} />
    <Picture name="rays" of="common:texture/rays" y={224} scale={0.9} />
    <node name="chest" y={126}>
      <Skeleton data={asset("chest/skeleton", "skeleton")} animation="idle" loop />
    </node>
    <KitSprite of="well" name="well" y={-62} width={568} height={304} />
    <List name="bagList" cell="common:prefab/rewardItem" y={-62} width={528} height={264} bind={view.scrollView} />
    <AdvertButton name="adBtn" click={view.onClickAdBtn} y={-296} width={320} height={104}>
      立即获取
    </AdvertButton>
    <Text bind={view.timeLabel} y={-378} color={colors.boneDim}>
      今日剩余次数：15
    </Text>
  </node>
);
