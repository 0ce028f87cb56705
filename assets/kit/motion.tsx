import { AlphaAnimation, AnimationType, ClipAnimation } from "#framework";
import { asset } from "#prefab";

/** For the root of a popup: it springs into view and fades away. */
export const PopIn = () => (
  <>
    <ClipAnimation animationType={AnimationType.Enter} clip={asset("common:animation/popupOpen", "clip")} />
    <AlphaAnimation animationType={AnimationType.Exit} from={1} to={0} duration={0.15} />
  </>
);

export const FadeIn = () => <AlphaAnimation animationType={AnimationType.Enter} from={0} to={1} duration={0.2} />;

export const FadeOut = () => <AlphaAnimation animationType={AnimationType.Exit} from={1} to={0} duration={0.3} />;
