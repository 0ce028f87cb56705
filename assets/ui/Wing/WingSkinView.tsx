/*
 * Lays out the popup for choosing a wing skin: two tabs, a stage with the hero, a list of skins
 * and a save button. Tabs, stage, list and button are all bound to the one view, through which a
 * choice in one part can reach the others.
 */
import { ViewType } from "#framework";
import { KitSprite, List, MainButton, PopIn, TopTabs, Window } from "#kit";
import { FramedHeroStage } from "#kit/hero";
import { fields } from "#prefab";
import { WingSkinView } from "#screens/hero/wingSkin/WingSkinView";

const view = fields(WingSkinView);

/**
 * The list spans -328 to -80 and must stay inside the well behind it, which spans -338 to -58.
 */
export default (
  <node fill>
    <WingSkinView type={ViewType.POPUP} />
    <PopIn />
    <Window width={680} height={1020} title="翅膀幻化" close={view.close} />
    <TopTabs
      bind={view.tab}
      change={view.onTabChanged}
      y={396}
      width={596}
      tabs={[
        { name: "toggle1", text: "天使" },
        { name: "toggle2", text: "恶魔" },
      ]}
    />
    <FramedHeroStage role={view.role} y={150} />
    <KitSprite of="well" name="well" y={-198} width={620} height={280} />
    <List name="skinList" cell="ui:Skin/skinItem" bind={view.skinList} y={-204} width={600} height={248} />
    <MainButton bind={view.btnSave} click={view.onClickSave} y={-420} width={300} height={104}>
      保存幻化
    </MainButton>
  </node>
);
