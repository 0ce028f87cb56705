/*
 * Runs the skill bar against a real battle world. A helper gives the hero a chosen set of skills
 * and reads back what a slot shows; the tests then change the hero's state, or tap, and let frames
 * pass. They cover the filling of slots, casting, cooldowns and the pulse of counting passives.
 */
import { expect, test } from "vitest";
import { CastStateComponent, PassiveSkillStateComponent, SkillBookComponent } from "#battle/world";
import { Sprite } from "#engine";
import { ViewKeys } from "#framework";
import { startBattles } from "#test/battles";
import { nodeAt, textAt } from "#test/online";

const [BASIC, WHIRLWIND, BLOCK, EAGLE_EYE] = [100101, 100801, 101301, 100901];
const MORE_PASSIVES = [100701, 100301, 100401];

/** The skill bar of a hero with these skills, in the first stage. */
async function openBar(skills: number[]) {
  const battles = await startBattles();
  const { online } = battles;
  await battles.enterStage();
  // The bar stops reading the skill book once it has bound its skills, so it is closed before the
  // book changes and opened again afterwards.
  await online.views.closeUI(ViewKeys.PlayCtrlView);
  battles.hero.getComponent(SkillBookComponent)!.setSkills(skills, BASIC);
  const bar = nodeAt(await online.open(ViewKeys.PlayCtrlView), "BottomNode");
  const slot = (name: string) => {
    const [icon, mask] = ["icon", "coolMask"].map((part) => nodeAt(bar, `${name}/${part}`).getComponent(Sprite)!);
    // The mask is false while no cooldown runs, otherwise the part still to run.
    return { icon: icon.frame?.name, label: textAt(bar, `${name}/label`), mask: mask.node.active && mask.fillRange };
  };
  return { online, bar, slot, hero: battles.hero };
}

test("the slots take the hero's skills in order, and a tap casts one and starts its cooldown", async () => {
  const { online, bar, slot, hero } = await openBar([BASIC, EAGLE_EYE, WHIRLWIND, BLOCK, ...MORE_PASSIVES]);
  // The basic skill and the active WHIRLWIND take no passive slot, and the last of MORE_PASSIVES
  // finds the four slots full.
  expect([1, 2, 3, 4].map((at) => slot(`passiveSkill${at}`).icon)).toEqual(
    ["1009", "1013", "1007", "1003"].map((number) => `skill_${number}`),
  );
  expect(slot("passiveSkill1").label).toBe("");
  expect(slot("activeSkill1")).toEqual({ icon: "skill_1008", label: "", mask: false });
  expect(nodeAt(bar, "btnTapTapShare").active).toBe(false);

  // The second active slot is empty, so this tap must cast nothing.
  await online.tap(bar, "activeSkill2");
  expect(slot("activeSkill2")).toEqual({ icon: undefined, label: "", mask: false });
  expect(hero.getComponent(CastStateComponent)!.skillCooldowns.has(WHIRLWIND)).toBe(false);
  await online.tap(bar, "activeSkill1");
  // Seconds are rounded up: 7 stands for more than 6 and at most 7 seconds left.
  expect(slot("activeSkill1")).toMatchObject({ label: "7", mask: expect.closeTo(0.93, 1) });
  await online.until(() => slot("activeSkill1").mask === false, 12);
  expect(slot("activeSkill1").label).toBe("");
});

test("a counting passive shows its count, then its cooldown, and pulses when it is back at zero", async () => {
  const { online, bar, slot, hero } = await openBar([BASIC, BLOCK]);
  const state = hero.getComponent(PassiveSkillStateComponent)!;
  const shown = async (sec: number) => {
    await online.run(sec);
    return [slot("passiveSkill1").label, nodeAt(bar, "passiveSkill1").scaleX > 1];
  };
  state.counters.set(BLOCK, 9);
  expect(await shown(0.02)).toEqual(["9", false]);
  state.resetCounter(BLOCK);
  state.startCooldown(BLOCK, 0.2);
  // About 0.1 seconds are left and rounded up to 1. The slot still remembers the count of 9, as it
  // is not updated during a cooldown.
  expect(await shown(0.1)).toEqual(["1", false]);
  // The cooldown ended about 0.1 seconds ago. The step from 9 to 0 started the pulse, which is
  // still in its first, growing part.
  expect(await shown(0.2)).toEqual(["0", true]);
});
