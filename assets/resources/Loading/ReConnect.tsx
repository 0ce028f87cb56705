import { colors, KitSprite, MainButton, Picture, Text } from "#kit";

const VEIL = { ...colors.ink, a: 216 };

/** Lies over everything while the connection is lost. The button takes the spinner's place when hope is lost too. */
export default (
  <node fill>
    <Picture name="BG" of="resources:kit/plain" fill color={VEIL}>
      <KitSprite of="panel" name="panel" width={660} height={400} />
      <KitSprite of="title" name="ribbon" y={200} width={440} />
    </Picture>
    <Picture name="img-jiazai" of="texture/spinner" y={-96} width={128} height={128} />
    <Text name="titleLabel" y={205} font="title" size={42} spacing={6} on="ember">
      网络连接中断
    </Text>
    <Text name="statusLabel" y={66} width={600} lineHeight={34}>
      正在尝试重新连接...
    </Text>
    <MainButton name="retryBtn" y={-100} width={300} height={104} active={false}>
      重新登录
    </MainButton>
  </node>
);
