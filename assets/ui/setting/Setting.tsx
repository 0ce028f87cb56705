/*
 * Lays out the settings popup: two volume rows, a field for exchange codes with its buttons, the
 * announcements button and the credits. Each volume row joins an engine slider to a separate
 * filling, and both are bound to the view, which has to keep them in step. Pressing a button calls
 * the view's handler; no state is held here.
 */
import { Box, Slider, Sprite, TouchBlocker } from "#engine";
import { ViewType } from "#framework";
import {
  colors,
  FadeIn,
  Heading,
  KitSprite,
  MainButton,
  Picture,
  piece,
  SideButton,
  Text,
  TextInput,
  Window,
} from "#kit";
import { type Bind, fields } from "#prefab";
import { SettingView, SLIDER_MAX_WIDTH } from "#screens/settings/SettingView";

const view = fields(SettingView);
/**
 * The engine slider's own fields, needed to give it the handle that is built beside it.
 */
const slider = fields(Slider);

/**
 * The CC BY licence asks for attribution, so these lines must stay as long as the icons are used.
 */
const CREDITS = [
  "图标：Game Icons (game-icons.net)，Lorc、Delapouite 等",
  "CC BY 3.0 许可，已改色、描边",
  "字体：Noto Serif SC、Noto Sans SC、Barlow Semi Condensed",
  "SIL Open Font License 1.1",
];

interface VolumeProps {
  name: string;
  /**
   * Serves twice: "music" names the row's node and picks the picture common:icon/sign/music.
   */
  icon: string;
  y: number;
  bind: Bind<Slider>;
  /**
   * The box whose width shows the volume.
   */
  bindFilling: Bind<Box>;
  children: string;
}

/**
 * The bar's node sits half a width to the left and its box is anchored at its left edge, so a
 * narrower filling shrinks towards the left end. The frame is 10 wider than the filling's full
 * width, 5 on each side. The handle comes last to lie on top.
 */
function Volume({ name, icon, y, bind, bindFilling, children }: VolumeProps) {
  return (
    <KitSprite of="plate" name={icon} y={y} width={580} height={96}>
      <Picture name="icon" of={`common:icon/sign/${icon}`} x={-232} width={56} height={56} />
      <Text x={-188} align="left" font="title" size={32} spacing={4}>
        {children}
      </Text>
      <node name={name} x={112} width={SLIDER_MAX_WIDTH} height={88}>
        <Slider bind={bind} />
        <Picture name="frame" of="resources:kit/bar" sliced width={SLIDER_MAX_WIDTH + 10} height={32} />
        <node name="bar" x={-SLIDER_MAX_WIDTH / 2}>
          <Box bind={bindFilling} width={SLIDER_MAX_WIDTH} height={22} anchorX={0} />
          <Sprite frame={piece("bar-soul")} mode="sliced" />
        </node>
        <node name="Handle" bind={slider.handle} width={88} height={88}>
          <Picture name="gem" of="texture/handle" />
        </node>
      </node>
    </KitSprite>
  );
}

/**
 * The code field spans -290 to 126 and the button beside it 138 to 290, together the 580 of the
 * volume rows.
 */
export default (
  <node fill>
    <SettingView type={ViewType.POPUP} />
    <TouchBlocker />
    <FadeIn />
    <Window height={860} title="设置" close={view.close} />
    <Volume name="BGMSlider" icon="music" y={304} bind={view.bgmSlider} bindFilling={view.bgmUITransform}>
      音乐
    </Volume>
    <Volume name="SFXSlider" icon="sound" y={198} bind={view.sfxSlider} bindFilling={view.sfxUITransform}>
      音效
    </Volume>
    <Heading x={-286} y={104} width={572}>
      兑换码
    </Heading>
    <TextInput
      name="EditBox"
      bind={view.codeEditBox}
      x={-82}
      y={28}
      width={416}
      placeholder="点击输入兑换码"
      maxLength={64}
    />
    <SideButton name="btnPrint" x={214} y={28} width={152} click={view.onClickPrint}>
      粘贴
    </SideButton>
    <MainButton name="btnExchange" y={-78} width={260} click={view.onClickSend}>
      兑换
    </MainButton>
    <Picture name="line" of="resources:kit/line" y={-146} width={572} height={2} />
    <SideButton name="btnAnn" y={-210} width={260} click={view.onClickAnn}>
      公告
    </SideButton>
    <Text
      name="credits"
      y={-336}
      width={580}
      height={116}
      size={22}
      lineHeight={30}
      color={colors.steelLight}
      opacity={180}
    >
      {CREDITS.join("\n")}
    </Text>
  </node>
);
