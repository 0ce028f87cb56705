/*
 * Checks the margins QoWidget adds in its `start`, first on a plain host and then on a simulated
 * WeChat one. The global `wx` and the host must be in place before the frame in which the later
 * widgets start.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Box, GameNode, scenes } from "#engine";
import { deviceHost, setDeviceHost } from "#engine/device/DeviceHost";
import { startHeadless } from "#engine/headless";
import { QoWidget } from "./QoWidget";

afterEach(() => vi.unstubAllGlobals());

const phone = {
  getSystemInfoSync: () => ({ windowHeight: 800, safeArea: { top: 40, bottom: 770 } }),
  getMenuButtonBoundingClientRect: () => ({ bottom: 60 }),
};

test("margins grow by what the mini-game platform covers, once, and nowhere else", async () => {
  const game = await startHeadless();
  const make = (flags: Partial<QoWidget>) => {
    const node = new GameNode("header");
    node.ensureComponent(Box).setSize(720, 100);
    // The flags go through their setters, which also turn on `alignTop` or `alignBottom`.
    const widget = Object.assign(node.addComponent(QoWidget), { top: 10, bottom: 10 }, flags);
    scenes.at("UI")!.add(node);
    return widget;
  };
  const plain = make({ isTopSafeAreaAdapter: true });
  await game.step();
  expect(plain.top).toBe(10);

  vi.stubGlobal("wx", phone);
  setDeviceHost(Object.assign(Object.create(deviceHost()), { host: "wechat" }));
  const notch = make({ isTopSafeAreaAdapter: true });
  const menu = make({ isTopMenuButtonAdapter: true });
  const foot = make({ isBottomSafeAreaAdapter: true });
  await game.step();
  // Enabling again must not add the margin a second time.
  notch.enabled = false;
  notch.enabled = true;
  await game.step();
  // The view is 1280 high and the window 800, a factor of 1.6: 10 + 40 * 1.6, 10 + 60 * 1.6 and 10
  // + (800 - 770) * 1.6.
  expect([notch.top, menu.top, foot.bottom]).toEqual([74, 106, 58]);
  expect(notch.node.worldY).toBe(1280 - 74 - 50);
});
