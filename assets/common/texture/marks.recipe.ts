import { rays } from "#art/card";
import { document, drawing, picture } from "#art/drawing";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

const marks: Recipe = () => {
  const lock = drawing("../resources/kit/lock");
  return {
    /** A screen that plays: here waits an advert. */
    icon_guanggao: picture(
      48,
      48,
      `<path fill="${INK}" d="M10,5 H38 L46,13 V35 L38,43 H10 L2,35 V13 Z"/>
      <path fill="#F3EBD8" d="M11.5,8.5 H36.5 L42.5,14.5 V24 H5.5 V14.5 Z"/>
      <path fill="#C9B48A" d="M5.5,24 H42.5 V33.5 L36.5,39.5 H11.5 L5.5,33.5 Z"/>
      <path fill="#A9331A" d="M18,14 L34,24 L18,34 Z"/>`,
    ),
    /** They turn behind every reward, 12 degrees a second. Soft as they are, they may be shown at twice their size. */
    rays: picture(400, 400, rays(200, 200, 200, "#FF9A4A", 18, 0.3)),
    icon_suoding: { kind: "picture", svg: document(lock.view, lock.body), width: 48, height: 52 },
  };
};

export default marks;
