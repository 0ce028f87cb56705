import { UICommonService } from "#data";
import { Component, registerComponent } from "#engine";
import { Context } from "#framework";

/** The picture of a gem or a piece of equipment, without frame and words. Hidden while there is none. */
export class BareIcon extends Component {
  /** 0 for none; undefined before the first `show`. */
  shownId: number | undefined;

  async show(id: number): Promise<void> {
    if (id === this.shownId) return;
    this.shownId = id;
    this.node.active = id !== 0;
    if (id === 0) return;
    await Context.requireService(UICommonService).setIcon(this.node, id, 1, { lb: "", bg: false });
    // The common icon always names a gem, but a socket has a narrower label of its own.
    const name = this.node.findByPath("commonItem/namelb");
    if (name) name.active = false;
  }
}

registerComponent("BareIcon", BareIcon);
