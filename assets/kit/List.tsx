import { Box, type GameNode, Mask, ScrollView, StackLayout } from "#engine";
import { QoScrollView } from "#framework";
import { asset, type Bind, type Children, type Field, fields, type NodeAttributes } from "#prefab";

const list = fields(QoScrollView);
const scroll = fields(ScrollView);

interface ListProps<Entry extends object> extends Omit<NodeAttributes, "bind" | "children"> {
  width: number;
  height: number;
  /** Address of the prefab of its cells. */
  cell: string;
  bind?: Bind<QoScrollView<Entry>>;
}

/** A list that makes cells only for what is seen. Fill it with `init`. With `top` and `bottom` it stretches. */
export function List<Entry extends object>({ cell, bind, width, height, ...node }: ListProps<Entry>) {
  return (
    <node width={width} height={height} {...node}>
      <QoScrollView itemPrefab={asset(cell, "prefab")} bind={bind as Bind<QoScrollView> | undefined} />
      <node name="view" y={height / 2} fill>
        <Box width={width} height={height} anchorY={1} bind={list.maskTran} />
        <Mask />
        <node bind={list.content} width={width} height={height} anchorY={1} />
      </node>
    </node>
  );
}

interface ScrollProps extends Omit<NodeAttributes, "bind"> {
  width: number;
  height: number;
  gap?: number;
  padding?: number;
  /** Rows from the top by themselves, unless false: then the content is as high as `contentHeight`. */
  arranged?: boolean;
  contentHeight?: number;
  bind?: Bind<ScrollView>;
  /** Fills a field with the node that holds the children. */
  bindContent?: Field<GameNode>;
  children?: Children;
}

/** A scroll view for a few different nodes, one below the other. */
export function Scroll({
  width,
  height,
  gap = 8,
  padding = 0,
  arranged = true,
  contentHeight = height,
  bind,
  bindContent,
  children,
  ...node
}: ScrollProps) {
  return (
    <node name="ScrollView" width={width} height={height} {...node}>
      <ScrollView bind={bind} />
      <node name="view" y={height / 2} width={width} height={height} anchorY={1} fill>
        <Mask />
        <node
          name="content"
          bind={bindContent ? [scroll.content, bindContent] : scroll.content}
          width={width}
          height={contentHeight}
          anchorY={1}
        >
          {arranged && <StackLayout gapY={gap} padding={padding} resize />}
          {children}
        </node>
      </node>
    </node>
  );
}
