export { EcsCore, type EcsCoreOptions, ecsTime } from "./EcsCore";
export { defineEvent, type EcsEvent, EcsEvents } from "./EcsEvents";
export { EcsScene } from "./EcsScene";
export { EcsSystem, registerSystem, systemNameOf } from "./EcsSystem";
export { Entity, removeInOrder } from "./Entity";
export { ecsLog } from "./ecsLog";
export { NavAgent } from "./NavAgent";
export { pools } from "./pools";
export { type Class, type RecordClass, recordNameOf, registerRecord } from "./records";
