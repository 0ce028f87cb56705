/*
 * Runs the settings screen and the development console in an online session, from presses and taps
 * through to saved preferences, toasts and requests. The spies sit on the prototypes of the
 * services, so they catch calls on whichever instance the program uses.
 */
import { expect, test, vi } from "vitest";
import { AudioService, GamePrefService, ResourceId } from "#data";
import { Box, EditBox, type GameNode } from "#engine";
import { Context, EnvironmentService, RuntimeEnvironment, ViewKeys } from "#framework";
import { SdkPlatform, SdkService } from "#platform";
import { nodeAt, startOnline, textAt } from "#test/online";

const type = (root: GameNode, path: string, text: string) => nodeAt(root, path).getComponent(EditBox)!.finish(text);

test("a volume is heard at once, stored in hundredths and shown again; opening saves nothing", async () => {
  const online = await startOnline();
  // Set before the screen opens, so that a save caused by binding the sliders would be noticed.
  const [save, heard] = [vi.spyOn(GamePrefService.prototype, "save"), vi.spyOn(AudioService.prototype, "setSfxVolume")];
  const settings = await online.open(ViewKeys.SettingView);
  expect(save).not.toHaveBeenCalled();

  const { worldX, worldY } = nodeAt(settings, "sound/SFXSlider");
  // The node's centre is at 0.5 of a track 244 wide, so 0.456 lies 10.736 to the left of it.
  online.game.press(worldX + (0.456 - 0.5) * 244, worldY);
  online.game.release();
  expect(heard.mock.calls).toEqual([[expect.closeTo(0.456)]]);
  // A new service shows what was really stored, not what the running one holds in memory.
  expect(new GamePrefService().gamePrefModel).toMatchObject({ sfxVolume: 0.46, bgmVolume: 1 });

  await online.tap(settings, "btn_guanbi");
  const again = await online.open(ViewKeys.SettingView);
  expect(nodeAt(again, "sound/SFXSlider/bar").getComponent(Box)!.width).toBeCloseTo(0.46 * 244);
  await online.tap(again, "btnAnn");
  expect(textAt(online.screen(ViewKeys.AnnouncementView), "title")).toBe("公告");
});

test("at either end of its track a knob is dragged by its outer half too", async () => {
  const online = await startOnline();
  const knob = nodeAt(await online.open(ViewKeys.SettingView), "music/BGMSlider/Handle");
  // The knob starts at the right end, and the first pass takes it to 0, where the second begins.
  // Each pass presses 20 outside the knob's centre and then moves to 300 inside it, which is more
  // than the 244 of the track. The position is read anew because the knob has moved.
  const volumes = [1, -1].map((outwards) => {
    const { worldX, worldY } = knob;
    online.game.press(worldX + outwards * 20, worldY);
    online.game.move(worldX - outwards * 300, worldY);
    online.game.release();
    return new GamePrefService().gamePrefModel.bgmVolume;
  });
  expect(volumes).toEqual([0, 1]);
});

test("a pasted code is trimmed and pays once; an empty box sends nothing", async () => {
  const online = await startOnline();
  const settings = await online.open(ViewKeys.SettingView);
  const clipboard = vi.spyOn(SdkService.prototype, "readClipboardText");
  await online.tap(settings, "btnExchange");
  // The first text trims to nothing and brings the toast of an empty clipboard; the second leaves
  // EMBER in the box.
  for (const text of [" \n", " EMBER\n"]) {
    clipboard.mockResolvedValue({ success: true, platform: SdkPlatform.Web, text });
    await online.tap(settings, "btnPrint");
  }
  expect(textAt(settings, "EditBox")).toBe("EMBER");
  await online.tap(settings, "btnExchange");
  await online.tap(online.screen(ViewKeys.GemShopDrawResultView), "MediumBtn");
  await online.tap(settings, "btnExchange");
  // The first tap on the exchange button has no toast here, since the box was still empty.
  expect(online.toasts).toEqual(["剪贴板为空", "粘贴成功", "兑换成功", "兑换码已使用"]);
  expect(online.player.getResourceAmount(ResourceId.Diamond)).toBe(888);
});

test.each([
  [RuntimeEnvironment.Develop, true],
  [RuntimeEnvironment.Production, false],
])("in %s the key G opens the console: %s", async (environment, opens) => {
  const online = await startOnline();
  // Registered after the start, so the case holds only if the environment is looked up later than
  // that.
  Context.getContainer().register(new EnvironmentService({ environment }));
  online.game.key("KeyG");
  await online.run();
  expect(online.isOpen(ViewKeys.GMView)).toBe(opens);
});

test("the console sends its arguments as typed, split at every comma", async () => {
  const online = await startOnline();
  const popup = await online.open(ViewKeys.GMView);
  // Both boxes are still empty, which gives the first record below.
  await online.tap(popup, "SendBtn");
  type(popup, "codeEditBox", "give");
  type(popup, "argEditBox", "a,, 2");
  await online.tap(popup, "SendBtn");
  const commands = online.control.requests().filter(({ name }) => name === "gm_code");
  expect(commands.map(({ record }) => record)).toEqual([
    { code: "", arg_list: [""] },
    { code: "give", arg_list: ["a", "", " 2"] },
  ]);
});
