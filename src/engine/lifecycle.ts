import type { Component } from "./Component";
import { Dirty, markDirty } from "./dirty";
import type { GameNode } from "./GameNode";
import { attempt } from "./report";

/*
 * The hooks of components: onLoad, onEnable, start, update, onDisable, onDestroy. Every pass goes parents before
 * children, the components of a node as added. A hook may destroy, hide or add anything, so each step tests anew.
 */

const starting: Component[] = [];
let updated: (Component | null)[] = [];
let holes = 0;
let destroyQueue: Component[][] = [];

/** Shows what became visible below `node`, itself included. */
export function reveal(node: GameNode): void {
  const found: Component[] = [];
  markShown(node, found);
  for (const component of found) load(component);
  for (const component of found) if (component._loaded && component.enabled && component.node.shown) turnOn(component);
}

function markShown(node: GameNode, found: Component[]): void {
  if (node._shown || !node.active || node._destroyed) return;
  node._shown = true;
  markDirty(node, Dirty.Tree);
  for (const component of node._components) found.push(component);
  for (const child of node.children) markShown(child, found);
}

export function load(component: Component): void {
  if (component._loaded || component._destroyed || !component.node.shown) return;
  component._loaded = true;
  attempt(component.onLoad, component);
}

/** Hides `node` and what it shows below. */
export function conceal(node: GameNode): void {
  const found: Component[] = [];
  markHidden(node, found);
  for (const component of found) if (!component.node._shown) turnOff(component);
}

function markHidden(node: GameNode, found: Component[]): void {
  if (!node._shown) return;
  node._shown = false;
  markDirty(node, Dirty.Tree);
  for (const component of node._components) if (component._on) found.push(component);
  for (const child of node.children) markHidden(child, found);
}

export function turnOn(component: Component): void {
  if (component._on || component._destroyed) return;
  component._on = true;
  markDirty(component.node, Dirty.Visual);
  if (!component._started) starting.push(component);
  if (component.update) {
    component._slot = updated.length;
    updated.push(component);
  }
  attempt(component.onEnable, component);
}

export function turnOff(component: Component): void {
  if (!component._on) return;
  component._on = false;
  markDirty(component.node, Dirty.Visual);
  stopUpdating(component);
  attempt(component.onDisable, component);
}

function stopUpdating(component: Component): void {
  if (component._slot < 0) return;
  updated[component._slot] = null;
  component._slot = -1;
  holes++;
}

/** Runs `start` of everything enabled since the last call, also of what these calls enable. */
export function runStarts(): void {
  for (let i = 0; i < starting.length; i++) {
    const component = starting[i]!;
    if (component._started || !component._on || component._destroyed) continue;
    component._started = true;
    attempt(component.start, component);
  }
  starting.length = 0;
}

/** Hot. Components enabled by an update wait for the next frame. */
export function runUpdates(dt: number): void {
  const count = updated.length;
  for (let i = 0; i < count; i++) {
    const component = updated[i];
    if (component === null || component === undefined || component._destroyed) continue;
    attempt(component.update!, component, dt);
  }
  if (holes > 0) closeHoles();
}

function closeHoles(): void {
  updated = updated.filter((component) => component !== null);
  for (let i = 0; i < updated.length; i++) updated[i]!._slot = i;
  holes = 0;
}

/** Queues components that were destroyed together, in the order in which their last hooks run. */
export function queueDestroy(components: Component[]): void {
  for (const component of components) stopUpdating(component);
  destroyQueue.push(components);
}

/** Runs `onDisable`, then `onDestroy`, of everything destroyed, until nothing is left. */
export function flushDestroyed(): void {
  while (destroyQueue.length > 0) {
    const present = destroyQueue;
    destroyQueue = [];
    for (const batch of present) {
      for (const component of batch) turnOff(component);
      for (const component of batch) {
        if (component._loaded || component._needsDestroy) attempt(component.onDestroy, component);
      }
    }
  }
}
