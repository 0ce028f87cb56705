/*
 * Lays out the page where a player enters a nickname of at most 12 characters and confirms it, on
 * a panel over the shared title scene.
 */
import { EditBox, Label, Sprite } from "#engine";
import { colors, KitSprite, MainButton, piece } from "#kit";
import { fields } from "#prefab";
import { CreateRoleView } from "#startup/login/CreateRoleView";

const view = fields(CreateRoleView);

/**
 * The panel spans y -462 to -198. The field fills -320 to -232 and the button -440 to -336, which
 * leaves 16 between them, so a change of height has to be balanced against the other two.
 */
export default (
  <node fill>
    <CreateRoleView />
    <prefab of="resources:Loading/TitleScene" name="bg" />
    <KitSprite of="panel" name="panel" y={-330} width={628} height={264} />
    <node name="nameEditBox" y={-276} width={560} height={88}>
      <Sprite frame={piece("well")} mode="sliced" />
      <EditBox bind={view.nameEditBox} placeholder="输入角色昵称" maxLength={12} />
      <node name="text" width={500}>
        <Label fontSize={30} align="center" color={colors.bone} />
      </node>
    </node>
    <MainButton name="btnCreate" y={-388} width={300} height={104} click={view.onClickCreateRole}>
      创建角色
    </MainButton>
  </node>
);
