/*
 * Draws the two kinds of tab rows, one over a page and one at the foot of the screen. Both place
 * their tabs evenly around the middle, give each node its own toggle, and put the look of the
 * chosen tab into a node bound as that toggle's mark. The mark repeats the caption, and in the
 * lower bar the icon too, because it lies over the plain look.
 */
import { Toggle, ToggleGroup } from "#engine";
import { RiseIn } from "#framework";
import { type Bind, fields, type Method, type NodeAttributes } from "#prefab";
import { Badge } from "./Badge";
import { KitSprite, Picture } from "./Picture";
import { colors } from "./palette";
import { Text } from "./Text";

const toggle = fields(Toggle);

/**
 * `name` becomes the name of the tab's node and `text` is its caption, drawn once for each of the
 * two looks.
 */
export interface Tab {
  name: string;
  text: string;
  /** Ids of the badge on it. */
  badge?: number[];
}

/**
 * `Kind` lets the lower bar demand an icon for each tab while the tabs over a page do without.
 */
interface TabsProps<Kind extends Tab> extends Omit<NodeAttributes, "bind"> {
  tabs: readonly Kind[];
  /** Called with the chosen toggle. */
  change?: Method;
  /** The place of the tab that is on when the screen opens. */
  first?: number;
  bind?: Bind<ToggleGroup>;
}

/**
 * Lies only between neighbours, so a row has one gap fewer than tabs.
 */
const GAP = 14;

/** Tabs over a page. They stand on a brass line, and the chosen one is taller. */
export function TopTabs({ tabs, change, first = 0, bind, width = 696, ...node }: TabsProps<Tab>) {
  // Two tabs in the default width get (696 - 14) / 2 = 341 each. Their centres lie 355 apart, at
  // -177.5 and 177.5, so the outer edges meet the ends of the row at -348 and 348.
  const tabWidth = (width - GAP * (tabs.length - 1)) / tabs.length;
  return (
    <node name="tab" width={width} height={88} {...node}>
      <ToggleGroup handlers={change} bind={bind} />
      <Picture of="resources:kit/tabline" name="line" y={-46} width={width + 24} height={4} />
      {tabs.map(({ name, text, badge }, at) => (
        <node name={name} x={(at - (tabs.length - 1) / 2) * (tabWidth + GAP)} width={tabWidth} height={88}>
          <Toggle checked={at === first} />
          <Picture of="resources:kit/toptab-off" name="off" sliced width={tabWidth} height={88} />
          <Text y={-8} font="title" size={30} spacing={2} color={colors.boneDim}>
            {text}
          </Text>
          <Picture bind={toggle.mark} of="resources:kit/toptab-on" sliced width={tabWidth} height={88}>
            <Text y={2} font="title" size={32} spacing={2} on="scenery">
              {text}
            </Text>
          </Picture>
          {badge && <Badge ids={badge} x={tabWidth / 2 - 12} y={28} />}
        </node>
      ))}
    </node>
  );
}

interface MainTab extends Tab {
  /** Address of its icon. */
  icon: string;
}

/** The bar at the lower edge of the screen. The chosen field rises as an ember shield. */
export function TabBar({ tabs, change, first = 0, bind, ...node }: TabsProps<MainTab>) {
  // The fields always share 720, so a `width` passed in changes the outer node but not their
  // spacing. Five tabs get 144 each; the shield is 148 wide and then reaches 2 into the fields
  // beside it.
  const tabWidth = 720 / tabs.length;
  return (
    <node name="ToggleGroup" width={720} height={140} {...node}>
      <ToggleGroup handlers={change} bind={bind} />
      <KitSprite of="tabbar" name="bar" width={720} height={140} />
      {tabs.map(({ name, text, icon, badge }, at) => (
        <node name={name} x={(at - (tabs.length - 1) / 2) * tabWidth} width={tabWidth} height={140}>
          <Toggle checked={at === first} />
          <Picture name="icon" of={icon} y={20} width={68} height={68} />
          <Text y={-42} font="title" size={28} color={colors.boneDim}>
            {text}
          </Text>
          <node bind={toggle.mark} y={14} width={148} height={168}>
            <RiseIn distance={28} sec={0.16} />
            <Picture of="resources:kit/tab-on" name="shield" width={148} height={168} />
            <Picture name="icon" of={icon} y={18} width={84} height={84} />
            <Text y={-54} font="title" size={30} on="scenery">
              {text}
            </Text>
          </node>
          {badge && <Badge ids={badge} x={44} y={46} />}
        </node>
      ))}
    </node>
  );
}
