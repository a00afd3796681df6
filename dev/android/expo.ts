import { EventEmitter } from 'node:events';
import type { Any, Run } from './run';

/** What Expo's native side hands to the app is made of these. */
export class SharedObject {
  #events = new EventEmitter();

  addListener(event: string, listener: (...given: Any[]) => void) {
    this.#events.on(event, listener);
    return { remove: () => this.#events.off(event, listener) };
  }
  emit(event: string, ...given: unknown[]) {
    this.#events.emit(event, ...given);
  }
  release() {}
}

/** By their names, each with the functions, constants and classes that its Kotlin defines. */
export type ExpoModules = Record<string, Record<string, unknown>>;

const isClass = (value: Any) => value.prototype?.release !== undefined;

/** Gives a run of the app its Expo modules, and a way to tell it of their events. */
export function installExpo({ world, enter, native }: Run, definitions: ExpoModules) {
  const modules: Record<string, SharedObject> = {};
  for (const [name, definition] of Object.entries(definitions)) {
    const module = Object.assign(new SharedObject(), { __expo_module_name__: name }, definition) as Any;
    for (const [key, value] of Object.entries(definition)) {
      if (typeof value === 'function' && !isClass(value)) module[key] = native(value as () => unknown);
    }
    modules[name] = module;
  }
  world.expo = {
    modules,
    EventEmitter: SharedObject,
    NativeModule: SharedObject,
    SharedObject,
    SharedRef: SharedObject,
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  };
  return (module: string, event: string, body: unknown) => enter(() => modules[module]?.emit(event, body));
}
