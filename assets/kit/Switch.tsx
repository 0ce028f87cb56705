/*
 * Puts a toggle on a node with two pictures in the same place: the "off" one is plain, the "on"
 * one is bound as the toggle's mark and comes after it, to lie on top.
 */
import { Toggle } from "#engine";
import { type Bind, fields, type Method, type NodeAttributes } from "#prefab";
import { Picture } from "./Picture";

const toggle = fields(Toggle);

interface SwitchProps extends Omit<NodeAttributes, "bind"> {
  checked?: boolean;
  change?: Method;
  bind?: Bind<Toggle>;
}

/** On or off. It can be touched a little beyond its picture. */
export function Switch({ checked, change, bind, children, ...node }: SwitchProps) {
  return (
    <node width={104} height={88} {...node}>
      <Toggle checked={checked} handlers={change} bind={bind} />
      <Picture name="off" of="resources:kit/toggle-off" />
      <Picture of="resources:kit/toggle-on" bind={toggle.mark} />
      {children}
    </node>
  );
}
