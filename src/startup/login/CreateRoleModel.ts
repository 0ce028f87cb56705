import { ModelBase, Observable } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";

const FIRST_HERO = 1001;

export class CreateRoleModel extends ModelBase {
  readonly nickName = new Observable("");

  /** The server judges the name, so it goes out as typed. */
  createPlayerRequest(): void {
    NetUtil.send(c2s_proto_id.c2s_create_player, { name: this.nickName.value, base_hero_id: FIRST_HERO });
  }
}
