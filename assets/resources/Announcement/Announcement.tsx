import { ViewType } from "#framework";
import { KitSprite, MainButton, Rich, Scroll, Window } from "#kit";
import { fields } from "#prefab";
import { AnnouncementView } from "#startup/announcement/AnnouncementView";

const view = fields(AnnouncementView);

/** Opens before the other bundles are there, so everything in it comes from this one. */
export default (
  <node fill>
    <AnnouncementView type={ViewType.POPUP} />
    <Window height={760} title="公告" bindTitle={view.title} />
    <KitSprite of="well" name="well" y={36} width={580} height={520} />
    <Scroll bind={view.scroll} y={36} width={532} height={484} padding={0}>
      <Rich bind={view.richtxt} anchorY={1} align="left" size={26} lineHeight={40} maxWidth={528} />
    </Scroll>
    <MainButton name="sureBtn" y={-298} width={260} height={100} click={view.onClickSure}>
      确认
    </MainButton>
  </node>
);
