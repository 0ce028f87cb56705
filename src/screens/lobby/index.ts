export { FightUIView } from "./fight/FightUIView";
export { FightUpdateService } from "./fightUpdate/FightUpdateService";
export { FightUpdateUI } from "./fightUpdate/FightUpdateUI";
export { UpLvItem } from "./growth/UpLvItem";
export { UpLvView } from "./growth/UpLvView";
export { MainUIView } from "./main/MainUIView";
