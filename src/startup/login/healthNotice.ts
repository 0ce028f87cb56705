const { VITE_FILING_NUMBER, VITE_FILING_URL } = import.meta.env ?? {};

const ADVICE = [
  "抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。",
  "适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。",
];

/** Stands below the log-in. The filing number and the page that shows it are set where the game is built. */
export const healthNotice = {
  text: [...ADVICE, VITE_FILING_NUMBER].filter(Boolean).join("\n"),
  url: VITE_FILING_URL ?? "",
};
