/*
 * Puts an icon and a caption into one of three button looks and centres them as a pair. It
 * measures the caption first, because both offsets depend on its width.
 */
import { type ButtonProps, Caption, GoldButton, MainButton, SideButton } from "./Button";
import { Picture } from "./Picture";
import { textWidth } from "./Text";

/**
 * Each button is paired with the backdrop its caption needs, so a new look must bring both.
 */
const LOOKS = {
  main: [MainButton, "ember"],
  side: [SideButton, "steel"],
  gold: [GoldButton, "gold"],
} as const;

interface AdvertButtonProps extends Omit<ButtonProps, "children"> {
  look?: keyof typeof LOOKS;
  children: string;
}

const GAP = 10;
const SPACING = 2;

/** A button that plays an advert: the advert icon and the caption, centred together. */
export function AdvertButton({ look = "main", children, ...button }: AdvertButtonProps) {
  const [Button, backdrop] = LOOKS[look];
  // The default serves only the choice of size here; the button itself gets the height through the
  // spread, and only if the caller gave one.
  const { height = 88 } = button;
  const size = height >= 100 ? 38 : height >= 80 ? 32 : 26;
  const iconSize = size + 8;
  // The letter spacing is counted once per character, the last one included.
  const words = textWidth(children, size) + SPACING * children.length;
  // Each part moves by half of what the other part and the gap take up. With words 100 wide and an
  // icon of 40, the icon sits at -55 and covers -75 to -35, and the caption sits at 25 and covers
  // -25 to 75: a gap of 10, and equal room on both sides.
  return (
    <Button {...button}>
      <Picture
        name="advert"
        of="common:texture/icon_guanggao"
        x={-(words + GAP) / 2}
        width={iconSize}
        height={iconSize}
      />
      <Caption on={backdrop} size={size} x={(iconSize + GAP) / 2}>
        {children}
      </Caption>
    </Button>
  );
}
