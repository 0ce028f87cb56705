import type { Recipe } from "../../../tools/assets/recipe";
import { rays } from "../../art/card";
import { document, drawing, picture } from "../../art/drawing";
import { icon } from "../../art/icon";

const marks: Recipe = () => {
  const lock = drawing("../resources/kit/lock");
  return {
    icon_guanggao: icon("play-button", "gold", 48),
    /** They turn behind every reward, 12 degrees a second. Soft as they are, they may be shown at twice their size. */
    rays: picture(400, 400, rays(200, 200, 200, "#FF9A4A", 18, 0.3)),
    icon_suoding: { kind: "picture", svg: document(lock.view, lock.body), width: 48, height: 52 },
  };
};

export default marks;
