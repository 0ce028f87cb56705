import { registerRecord } from "./records";

/** The record of a unit that a path finder could steer. Side-scrolling battles carry it switched off. */
export class NavAgent {
  enabled = false;
  readonly position = { x: 0, y: 0 };
  readonly velocity = { x: 0, y: 0 };
  readonly destination = { x: 0, y: 0 };
  maxSpeed = 0;
  acceleration = 0;
  radius = 20;
  waypointThreshold = 20;
  arrivalThreshold = 20;
  autoReplan = true;
  replanSec = 0.5;

  stop(): void {
    this.destination.x = this.destination.y = 0;
    this.velocity.x = this.velocity.y = 0;
  }
}
registerRecord("NavAgent", NavAgent);
