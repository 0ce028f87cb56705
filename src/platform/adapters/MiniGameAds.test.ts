/*
 * Checks how `MiniGameAds` retries, ends and reuses adverts. `FakeVideo` plays the platform's
 * advert object: the tests make its `show` or `load` fail, fire its close and error events by
 * hand, and read its log of calls and its listeners. Banners and fullscreen adverts get small
 * hand-made runtimes instead.
 */
import { expect, test, vi } from "vitest";
import { FakeVideo } from "./fakePlatforms";
import { MiniGameAds } from "./MiniGameAds";

const unit = { adUnitId: "unit" };
/**
 * `setImmediate` fires after the promise callbacks that are due, so one turn carries a failed
 * `show` through the reload to the second try.
 */
const turn = () => new Promise((done) => setImmediate(done));

/**
 * All calls of `show` share one `MiniGameAds`, which is what lets a test see the advert object
 * being reused.
 */
function videoShop(video: FakeVideo) {
  const sdk = { createRewardedVideoAd: vi.fn(() => video) };
  const ads = new MiniGameAds();
  return { sdk, show: () => ads.showMiniGameRewardAd(sdk, unit) };
}

const listening = ({ closeListeners, errorListeners }: FakeVideo) => closeListeners.size + errorListeners.size;

test("an advert that wasn't loaded shows at the second try, and its object serves the next time", async () => {
  const video = new FakeVideo();
  const { sdk, show } = videoShop(video);
  // Only the first `show` is replaced. The second reaches the fake itself, so the spy counts two
  // calls while the fake's log holds just one `show`, after `load`.
  const first = vi.spyOn(video, "show").mockRejectedValueOnce(new Error("not loaded"));
  const call = show();
  await turn();
  expect([first.mock.calls.length, video.calls]).toEqual([2, ["load", "show"]]);
  video.close();
  expect(await call).toMatchObject({ rewarded: true });

  const next = show();
  // No turn is needed here: `show()` runs without a pause until its listeners are on, so the close
  // event finds them.
  video.close({ isEnded: false });
  // This event comes after the call has ended and must not turn the answer into a reward.
  video.close({ isEnded: true });
  expect(await next).toMatchObject({ rewarded: false });
  expect(sdk.createRewardedVideoAd).toHaveBeenCalledExactlyOnceWith(unit);
  expect(listening(video)).toBe(0);
});

test("once the platform has reported the error, no advert plays that would bring nothing", async () => {
  const video = new FakeVideo();
  // The error event comes first and ends the call; the rejection that follows must then start
  // neither `load` nor `show`.
  vi.spyOn(video, "show").mockImplementationOnce(() => {
    video.fail({ errMsg: "no advert" });
    return Promise.reject(new Error("no advert"));
  });
  expect(await videoShop(video).show()).toMatchObject({ success: false, errMsg: "no advert" });
  await turn();
  expect(video.calls).toEqual([]);
});

test("a failed reload ends the call, and so does a show that throws at once; no listener stays", async () => {
  const video = new FakeVideo();
  const { show } = videoShop(video);
  vi.spyOn(video, "show").mockRejectedValueOnce({ errMsg: "first" });
  // The reload's error is the one reported, not "first". As `{}` holds no message, the default
  // text is expected.
  vi.spyOn(video, "load").mockRejectedValueOnce({});
  expect(await show()).toEqual({ success: false, rewarded: false, raw: {}, errMsg: "激励视频广告播放失败" });
  vi.spyOn(video, "show").mockImplementationOnce(() => {
    throw new Error("broken");
  });
  await expect(show()).rejects.toThrow("broken");
  expect(listening(video)).toBe(0);
});

test("one banner at a time; a fullscreen advert gets a second try", async () => {
  const log: string[] = [];
  let made = 0;
  const ads = new MiniGameAds();
  const sdk = {
    createBannerAd(params: object) {
      const name = `banner ${++made}`;
      log.push(`${name} ${JSON.stringify(params)}`);
      return { show() {}, hide: () => log.push(`${name} hidden`), destroy: () => log.push(`${name} gone`) };
    },
    // `show` fails at both tries, so the second error decides the answer.
    createInterstitialAd: () => ({ show: vi.fn().mockRejectedValue({ errMsg: "none left" }), load() {} }),
  };
  await ads.showMiniGameBannerAd(sdk, { ...unit, style: { top: 1 }, extra: { adIntervals: 30 } });
  expect(await ads.showMiniGameBannerAd(sdk, unit)).toEqual({ success: true });
  ads.hideBannerAd();
  // The second call finds no banner, so the log gets no further lines.
  ads.hideBannerAd();
  expect(log).toEqual([
    'banner 1 {"adUnitId":"unit","style":{"top":1},"adIntervals":30}',
    "banner 1 hidden",
    "banner 1 gone",
    'banner 2 {"adUnitId":"unit","style":{}}',
    "banner 2 hidden",
    "banner 2 gone",
  ]);
  expect(await ads.showMiniGameInterstitialAd(sdk, unit)).toMatchObject({ success: false, errMsg: "none left" });
  expect(await ads.showMiniGameInterstitialAd(sdk, {})).toMatchObject({ errMsg: "缺少插屏广告位 adUnitId" });
});
