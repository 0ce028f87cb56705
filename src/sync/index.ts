// Prediction, correction and playback for battles that several players share. Nothing in the game switches it on: that
// takes a server, a transport for `GameScene.initNetSync`, and a dispatcher that calls the bridge.
export { GameClock, gameClock } from "./GameClock";
export { HermiteTransformInterpolator, type TransformSnapshot } from "./HermiteTransformInterpolator";
export { InputBuffer, type InputFrame } from "./InputBuffer";
export * from "./messages";
export { SyncBridge } from "./SyncBridge";
export { SmoothDampContext, smoothDamp2D } from "./smoothDamp2D";
