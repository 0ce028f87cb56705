/*
 * Plays the sound of a skill once; every failure path ends in a warning in the log.
 */
import type { SkillData } from "#battle/world";
import { AudioService } from "#data";
import { Context } from "#framework";
import { readAssetName } from "../config/tableValues";
import { castLog } from "./castLog";

/** A sound that fails is logged and never stops a cast. */
export function playSkillSound(skill: SkillData): void {
  // Separators are unified before leading slashes and one `SFX/` are cut, so `\SFX\hit\a` becomes
  // `hit/a`. A bare "0" means no sound.
  const clip = readAssetName(skill.sound.replaceAll("\\", "/").replace(/^\/*(SFX\/)?/, ""), "0");
  if (!clip) return;
  const details = `skill=${skill.id}, sound=${skill.sound}`;
  const audio = Context.getService(AudioService);
  if (audio) audio.playOneShot(clip).catch((error) => castLog.warn(`播放技能音效失败: ${details}`, error));
  else castLog.warn(`获取 AudioService 失败，无法播放技能音效: ${details}`);
}
