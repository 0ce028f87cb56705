/*
 * Runs badges in a headless game against a real `RedDotService`. The tests change ids in the
 * store, step a frame where a dot has to load, and read the badge's children to see both how many
 * dots exist and whether they are active.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { GameNode, scenes } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context } from "../Context";
import { RedDot } from "./RedDot";
import { RedDotService } from "./RedDotService";

let game: HeadlessGame;
let store: RedDotService;
beforeEach(async () => {
  game = await startHeadless();
  store = new RedDotService();
  Context.getContainer().register(store);
});
afterEach(() => {
  store.onDestroy();
  Context.getContainer().dispose();
});

/**
 * The ids are set before the node joins the scene, so they are in place when the badge enrols with
 * the store.
 */
function makeBadge(...types: number[]): RedDot {
  const badge = new GameNode("badge").addComponent(RedDot);
  badge.types = types;
  scenes.at("UI")!.add(badge.node);
  return badge;
}
const dots = (badge: RedDot) => badge.node.children.map((dot) => dot.active);

test("a badge lights while any of its ids is lit, and loads its dot only then", async () => {
  const badge = makeBadge(3001, 3002);
  store.setRedDotState(6001, true);
  await game.step();
  expect(dots(badge)).toEqual([]);
  store.setRedDotState(3001, true);
  // Comes while the first load is still running and must not start a second one, hence a single
  // dot below.
  store.setRedDotState(3002, true);
  await game.step();
  expect(dots(badge)).toEqual([true]);
  store.setRedDotState(3001, false);
  expect(dots(badge)).toEqual([true]);
  store.setRedDotState(3002, false);
  expect(dots(badge)).toEqual([false]);
});

test("what changes while the dot loads, or while the badge is hidden, is caught up with", async () => {
  const badge = makeBadge(3001);
  // Lit and dark again before the prefab arrives: the dot is still added, but takes the latest
  // state.
  store.setRedDotState(3001, true);
  store.setRedDotState(3001, false);
  await game.step();
  expect(dots(badge)).toEqual([false]);
  badge.node.active = false;
  store.setRedDotState(3001, true);
  // A hidden badge has left the store's list, so it keeps its old state until `onEnable` enrols it
  // again.
  expect(badge.show).toBe(false);
  badge.node.active = true;
  expect(dots(badge)).toEqual([true]);
});

test("ids can come and go at run time", async () => {
  const badge = makeBadge();
  store.setRedDotState(3101, true);
  badge.addEvent([3101]);
  // `addEvent` only announces the ids; the state is read in `refresh`.
  expect(badge.show).toBe(false);
  badge.refresh();
  expect(badge.show).toBe(true);
  badge.removeEvent([3101]);
  badge.refresh();
  expect(badge.show).toBe(false);
  await game.step();
});
