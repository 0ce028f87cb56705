/*
 * Builds a row of equal tabs over one sunken well. Each tab node carries its own toggle and draws
 * its caption twice: a dim one on the well, and a bright one on a raised plate that is bound as
 * the toggle's mark. The group on the outer node takes the change handler.
 */
import { Toggle, ToggleGroup } from "#engine";
import { type Bind, fields, type Method, type NodeAttributes } from "#prefab";
import { Badge } from "./Badge";
import { KitSprite, Picture } from "./Picture";
import { colors } from "./palette";
import type { Tab } from "./Tabs";
import { Text } from "./Text";

const toggle = fields(Toggle);

const HEIGHT = 64;
/**
 * Tab nodes are 16 higher than the well, so they reach 8 beyond it above and below.
 */
const TOUCH_HEIGHT = 80;
/**
 * Left free at both ends of the row, but taken only once from the plate's height: 64 - 4 = 60
 * leaves 2 above and below.
 */
const INSET = 4;

interface SegmentsProps extends Omit<NodeAttributes, "bind"> {
  width: number;
  tabs: readonly Tab[];
  /** Called with the chosen toggle. */
  change?: Method;
  size?: number;
  bind?: Bind<ToggleGroup>;
}

/** Quiet tabs in one well, for the pages inside a tab and for the filters of a list. The first one is on. */
export function Segments({ tabs, change, size = 28, bind, width, ...node }: SegmentsProps) {
  // With width 408 and four tabs this is (408 - 8) / 4 = 100, and the centres lie at -150, -50, 50
  // and 150.
  const tabWidth = (width - 2 * INSET) / tabs.length;
  return (
    <node width={width} height={HEIGHT} {...node}>
      <ToggleGroup handlers={change} bind={bind} />
      <KitSprite of="well" name="well" width={width} height={HEIGHT} />
      {tabs.map(({ name, text, badge }, at) => (
        <node name={name} x={(at - (tabs.length - 1) / 2) * tabWidth} width={tabWidth} height={TOUCH_HEIGHT}>
          <Toggle checked={at === 0} />
          <Text font="title" size={size} spacing={2} color={colors.boneDim}>
            {text}
          </Text>
          <KitSprite of="plate" bind={toggle.mark} width={tabWidth} height={HEIGHT - INSET}>
            <Picture
              name="foot"
              of="resources:kit/plain"
              color={colors.ember}
              y={-22}
              width={tabWidth - 40}
              height={4}
            />
            <Text y={2} font="title" size={size} spacing={2} color={colors.brassLight} on="steel">
              {text}
            </Text>
          </KitSprite>
          {badge && <Badge ids={badge} x={tabWidth / 2 - 14} y={20} />}
        </node>
      ))}
    </node>
  );
}
