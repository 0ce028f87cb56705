import { ViewType } from "../../../../src/framework";
import { GemShopDrawResultView } from "../../../../src/screens/rewards/GemShopDrawResultView";
import { Drift } from "../../../../src/startup/scene/Drift";
import { fields, picture } from "../../../../tools/assets/prefab";
import { List, MainButton, Picture, Piece, PopIn, Window } from "../../../kit";

const view = fields(GemShopDrawResultView);

export default (
  <node fill>
    <GemShopDrawResultView type={ViewType.POPUP} maskClickable={false} />
    <PopIn />
    <Picture bind={view.rays} of="common:texture/rays" y={300} scale={1.5} />
    <node name="embers" y={360} width={620} height={420}>
      <Drift frame={picture("resources:Loading/texture/ember")} count={28} speed={50} sway={10} />
    </node>
    <Piece of="emblem" name="emblem" y={314} width={148} height={148} />
    <Window width={640} height={488} y={-20} title="恭喜获得" titleWidth={470} />
    <List name="bagList" cell="common:prefab/rewardItem" y={-10} width={560} height={330} bind={view.scrollView} />
    <MainButton name="MediumBtn" click={view.onClickClose} y={-270} width={290} height={100}>
      确认
    </MainButton>
  </node>
);
