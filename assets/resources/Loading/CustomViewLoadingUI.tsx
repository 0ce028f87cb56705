import { Bar, KitSprite, Text } from "#kit";

/** Fades in when a screen takes long to load. */
export default (
  <node width={480} height={220} opacity={0}>
    <KitSprite of="plate" name="plate" width={480} height={140} y={-30} />
    <KitSprite of="emblem" name="emblem" y={58} scale={0.6} />
    <Bar of="gold" name="ProgressBar" width={400} y={-56} />
    <Text name="TipLabel" y={-14} size={24} bold>
      加载中...
    </Text>
  </node>
);
