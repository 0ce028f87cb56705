export * from "./lobby";
export * from "./rewards";
