import type { Recipe } from "../../../tools/assets/recipe";
import { document, drawing } from "../../art/drawing";
import { icon } from "../../art/icon";

const marks: Recipe = () => {
  const lock = drawing("../resources/kit/lock");
  return {
    icon_guanggao: icon("play-button", "gold", 48),
    icon_suoding: { kind: "picture", svg: document(lock.view, lock.body), width: 48, height: 52 },
  };
};

export default marks;
