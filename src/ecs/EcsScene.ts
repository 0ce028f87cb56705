import { EcsEvents } from "./EcsEvents";
import { type EcsSystem, systemNameOf } from "./EcsSystem";
import type { Entity } from "./Entity";
import { EntityList } from "./EntityList";
import { ecsLog } from "./ecsLog";
import { Query } from "./Query";
import type { Class } from "./records";

interface Installed {
  readonly system: EcsSystem;
  readonly query: Query;
}

/** A world: entities, the systems that run over them, and an event bus. */
export class EcsScene {
  name = "";
  readonly events = new EcsEvents();

  private readonly entityList = new EntityList();
  private readonly installed: Installed[] = [];
  private ended = false;

  /** The live list, in order of creation. A loop that may destroy entities collects them first. */
  get entities(): readonly Entity[] {
    return this.entityList.all;
  }

  /** In the order in which they run. */
  get systems(): EcsSystem[] {
    return this.installed.map(({ system }) => system);
  }

  get isEnded(): boolean {
    return this.ended;
  }

  /** Called when the scene becomes the current one. */
  initialize(): void {}

  /** Called after `initialize`. */
  onStart(): void {}

  /** Called by `end` while entities and systems are still in place; possibly twice. */
  unload(): void {}

  createEntity(name: string): Entity {
    return this.entityList.create(name);
  }

  /** Hot. */
  findEntityById(id: number): Entity | null {
    return this.entityList.find(id);
  }

  addSystem<S extends EcsSystem>(system: S): S {
    if (this.installed.some((held) => held.system.constructor === system.constructor)) {
      throw new Error(`The scene already has a ${systemNameOf(system)}`);
    }
    this.installed.push({ system, query: new Query(system.needs) });
    system.scene = this;
    system.onInitialize();
    return system;
  }

  getSystem<S extends EcsSystem>(type: Class<S>): S | null {
    return this.systems.find((system): system is S => system instanceof type) ?? null;
  }

  /** Hot. Runs every system once. A failing system is reported, and the next one runs. */
  runSystems(): void {
    for (let i = 0; i < this.installed.length; i++) {
      const { system, query } = this.installed[i]!;
      try {
        system.process(query.run(this.entityList));
      } catch (error) {
        ecsLog.error(error);
      }
    }
  }

  /** An error of `unload` reaches the caller, after everything else has been taken down. */
  end(): void {
    this.ended = true;
    try {
      this.unload();
    } finally {
      while (this.entities.length > 0) this.entities.at(-1)!.destroy();
      for (const { system } of this.installed.splice(0)) destroySystem(system);
      this.events.clear();
    }
  }
}

function destroySystem(system: EcsSystem): void {
  try {
    system.onDestroy();
  } catch (error) {
    ecsLog.error(error);
  }
}
