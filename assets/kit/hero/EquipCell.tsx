/*
 * Binds the parts of one equipment cell to the `BagItem` on its node, which also receives the
 * click.
 */
import { type Bind, fields, type NodeAttributes } from "#prefab";
import { BagItem } from "#screens/hero/bag/BagItem";
import { Press } from "../Button";
import { KitSprite } from "../Picture";

const item = fields(BagItem);

interface EquipCellProps extends Omit<NodeAttributes, "bind"> {
  bind?: Bind<BagItem>;
}

/** A place for a piece of equipment. Its children show while it is empty. */
export function EquipCell({ bind, children, ...node }: EquipCellProps) {
  // The order matters: the children come after the slot and before the icon. The icon measures 118
  // * 0.94, about 111, a little more than the slot's 108, so it covers them once it is active.
  return (
    <node width={114} height={114} {...node}>
      <BagItem bind={bind} />
      <Press click={item.onClick} />
      <KitSprite of="slot" name="slot" width={108} height={108} />
      {children}
      <node bind={item.icon} width={118} height={118} scale={0.94} active={false} />
      <KitSprite of="up" bind={item.up} x={39} y={38} active={false} />
      <KitSprite of="down" bind={item.down} x={40} y={39} scale={0.8} active={false} />
    </node>
  );
}
