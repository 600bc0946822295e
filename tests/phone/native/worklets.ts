// The thread for animations and gestures. On a phone it has an engine of its own, which gets the source code of
// functions marked as worklets, and copies of what they use. Here it shares the app's engine and has a global
// scope of its own. Worklets run from their source code all the same, so one that calls an ordinary function
// fails as on a phone.
import type { Settings } from '../messages';
import { fault, run } from './host';
import { stateOf, withState } from './state';
import { nextFrame, now, setTimeout } from './timers';

// biome-ignore lint/suspicious/noExplicitAny: a global scope holds anything, and the library's code decides what.
export type Thread = Record<string, any>;

const app = globalThis as Thread;
const builtIn = new Set(Object.getOwnPropertyNames(globalThis));

/** The global scope of that thread. */
export const ui: Thread = Object.create(null);
/** What the library calls it. */
const UI_RUNTIME = 1;

/** Globals that worklets may name without `globalThis`. They are looked up when they are used. */
const named: Thread = {
  globalThis: ui,
  global: ui,
  performance: { now },
  console: new Proxy({}, { get: (_, name) => ui.console[name] }),
  ...Object.fromEntries(
    [
      'cancelAnimationFrame',
      'clearInterval',
      'clearTimeout',
      'queueMicrotask',
      'requestAnimationFrame',
      'setImmediate',
      'setInterval',
      'setTimeout',
    ].map((name) => [name, (...values: unknown[]) => ui[name](...values)]),
  ),
};

/** Runs code that sees the global scope of that thread, and nothing that was added to the app's. */
function evaluate(code: string) {
  const hidden = Object.getOwnPropertyNames(globalThis).filter(
    (name) => !builtIn.has(name) && !(name in named) && /^[\w$]+$/.test(name),
  );
  const scope = new Function(...Object.keys(named), ...hidden, `return ${code}`);
  return scope(...Object.values(named), ...hidden.map((name) => ui[name]));
}

// What passes from one thread to the other does so as a reference, which makes a copy for each thread that asks.
type Copy = (thread: Thread) => unknown;

const reference = (copyFor: Copy) => withState({ __serializableRef: true }, { copyFor });

// biome-ignore lint/suspicious/noExplicitAny: what a reference stands for is known only to those who made it.
export const copyTo = (thread: Thread, ref: unknown): any =>
  ref === undefined ? undefined : stateOf<{ copyFor: Copy }>(ref)!.copyFor(thread);

const copyAllTo = (thread: Thread, refs: unknown[]) => refs.map((ref) => copyTo(thread, ref));
/** The library makes the copy out of the reference itself, so each begins with a new one. */
const again = (ref: object) => withState({ __serializableRef: true }, stateOf(ref));

const same = (value: unknown) => reference(() => value);

function listReference(refs: Iterable<unknown>) {
  const parts = [...refs];
  return reference((thread) => copyAllTo(thread, parts));
}

function objectReference(value: object, _retain?: boolean, source?: object) {
  const entries = Object.entries(value);
  // What native code handed out stays what it is.
  const carried = stateOf(source) ?? stateOf(value);
  return reference((thread) => {
    const copy = Object.fromEntries(entries.map(([name, part]) => [name, copyTo(thread, part)]));
    return carried ? withState(copy, carried) : copy;
  });
}

function workletReference(worklet: object) {
  const parts = objectReference(worklet);
  return reference((thread) => thread.__valueUnpacker(copyTo(thread, parts), 'Worklet'));
}

function initializerReference(value: object) {
  const parts = objectReference(value);
  const made = new Map<Thread, unknown>();
  return reference((thread) => {
    if (!made.has(thread)) made.set(thread, thread.__valueUnpacker(copyTo(thread, parts), 'Handle'));
    return made.get(thread);
  });
}

/**
 * How a thread makes references to its values. Its ordinary functions stay with it: others can only have them
 * called.
 */
function referencesOf(owner: Thread) {
  function functionReference(value: (...values: unknown[]) => unknown) {
    const made = reference((thread) =>
      thread === owner ? value : thread.__valueUnpacker(again(made), 'RemoteFunction', value.name),
    );
    return made;
  }

  function anyReference(value: unknown): object {
    if (stateOf<{ copyFor?: Copy }>(value)?.copyFor) return value as object;
    if (typeof value !== 'function' && (typeof value !== 'object' || value === null)) return same(value);
    if ('__workletHash' in value) return workletReference(value);
    if ('__init' in value) return initializerReference(value);
    if (typeof value === 'function') return functionReference(value as () => unknown);
    if (Array.isArray(value)) return listReference(value);
    if (value instanceof ArrayBuffer) return reference(() => value.slice(0));
    return objectReference(value);
  }

  return {
    createSerializable: anyReference,
    createSerializableArray: listReference,
    createSerializableBigInt: same,
    createSerializableBoolean: same,
    createSerializableFunction: functionReference,
    createSerializableHostObject: same,
    createSerializableInitializer: initializerReference,
    createSerializableMap: (keys: unknown[], values: unknown[]) =>
      reference(
        (thread) => new Map(keys.map((key, index) => [copyTo(thread, key), copyTo(thread, values[index])])),
      ),
    createSerializableNull: () => same(null),
    createSerializableNumber: same,
    createSerializableObject: objectReference,
    createSerializableSet: (values: unknown[]) => reference((thread) => new Set(copyAllTo(thread, values))),
    createSerializableString: same,
    createSerializableSynchronizable: anyReference,
    createSerializableTurboModuleLike(props: object, prototype: object) {
      const [own, inherited] = [objectReference(props), anyReference(prototype)];
      return reference((thread) => Object.setPrototypeOf(copyTo(thread, own), copyTo(thread, inherited)));
    },
    createSerializableUndefined: () => same(undefined),
    createSerializableWorklet: workletReference,
    createCustomSerializable: (data: unknown, type: number) =>
      reference((thread) => thread.__customSerializableUnpacker(copyTo(thread, data), type)),
  };
}

/** A value that both threads read and write. */
function createSynchronizable(first: unknown) {
  const copyFor: Copy = (thread) => thread.__synchronizableUnpacker(again(made));
  const made: object = withState({ __serializableRef: true }, { copyFor, box: { value: first } });
  return made;
}

const boxIn = (ref: unknown) => stateOf<{ box: { value: unknown } }>(ref)!.box;

/** A value that lives on the other thread. */
function createShareable(
  _host: number,
  initial: unknown,
  _now: boolean,
  decorateHost: unknown,
  decorateGuest: unknown,
) {
  let host: unknown;
  const made: object = reference((thread) => {
    if (thread !== ui)
      return thread.__shareableGuestUnpacker(UI_RUNTIME, again(made), copyTo(thread, decorateGuest));
    host ??= ui.__shareableHostUnpacker(copyTo(ui, initial), copyTo(ui, decorateHost));
    return host;
  });
  return made;
}

/** Runs a worklet while the app waits for its answer. */
const runNow = (worklet: unknown) => copyTo(app, copyTo(ui, worklet)());

let scheduled: unknown[] = [];

/** Runs what was scheduled there. That thread has little to do: call it before each event that comes there. */
export function catchUp() {
  const due = scheduled;
  scheduled = [];
  for (const worklet of due) {
    try {
      copyTo(ui, worklet)();
    } catch (error) {
      // An error that nobody catches on that thread ends the app.
      fault('crash on the UI thread', error);
    }
  }
}

function runLater(worklet: unknown) {
  scheduled.push(worklet);
  setTimeout(catchUp, 0);
}

const callApp = (work: (...values: unknown[]) => void, values: unknown) =>
  setTimeout(() => run(() => work(...(copyTo(app, values) ?? []))), 0);

/** The native module, as each of the threads sees it. */
const moduleFor = (thread: Thread, flags: Record<string, boolean>) => ({
  ...referencesOf(thread),
  createShareable,
  createSynchronizable,
  synchronizableGetDirty: (ref: unknown) => copyTo(thread, boxIn(ref).value),
  synchronizableGetBlocking: (ref: unknown) => copyTo(thread, boxIn(ref).value),
  synchronizableSetBlocking(ref: unknown, value: unknown) {
    boxIn(ref).value = value;
  },
  synchronizableLock() {},
  synchronizableUnlock() {},
  registerCustomSerializable(determine: unknown, pack: unknown, unpack: unknown, type: number) {
    ui.__customSerializationRegistry[type] = {
      determine: copyTo(ui, determine),
      pack: copyTo(ui, pack),
      unpack: copyTo(ui, unpack),
    };
  },
  runOnUISync: runNow,
  runOnRuntimeSync: (_runtime: unknown, worklet: unknown) => runNow(worklet),
  runOnRuntimeSyncWithId: (_id: number, worklet: unknown) => runNow(worklet),
  scheduleOnUI: runLater,
  scheduleOnRuntime: (_runtime: unknown, worklet: unknown) => runLater(worklet),
  scheduleOnRuntimeWithId: (_id: number, worklet: unknown) => runLater(worklet),
  createWorkletRuntime: () => ({}),
  reportFatalErrorOnJS: (message: string, stack: string, name: string) =>
    fault('crash on the UI thread', { message: `${name}: ${message}`, stack }),
  getStaticFeatureFlag: (name: string) => flags[name] ?? false,
  setDynamicFeatureFlag() {},
  getUIRuntimeHolder: () => ({}),
  getUISchedulerHolder: () => ({}),
});

/** `unpackers` are the pieces of JavaScript that the library's native part runs on every thread. */
export function installWorklets({ unpackers, flags }: Settings['worklets']) {
  Object.assign(ui, Object.fromEntries([...builtIn].map((name) => [name, app[name]])));
  for (const [name, create] of Object.entries(referencesOf(ui))) ui[`_${name}`] = create;
  Object.assign(ui, {
    globalThis: ui,
    global: ui,
    __RUNTIME_KIND: 2,
    _WORKLET: true,
    _UI: true,
    _IS_FABRIC: true,
    _LABEL: 'UI',
    __DEV__: false,
    __workletsModuleProxy: moduleFor(ui, flags),
    evalWithSourceUrl: evaluate,
    performance: named.performance,
    requestAnimationFrame: nextFrame,
    _log() {},
    _toString: String,
    _beginSection() {},
    _endSection() {},
    _scheduleRemoteFunctionOnJS: (work: unknown, values: unknown) =>
      callApp((...all) => copyTo(app, work)(...all), values),
    _scheduleHostFunctionOnJS: callApp,
  });
  for (const code of Object.values(unpackers)) evaluate(code);
  new Function(unpackers.ValueUnpacker ?? '')();
  Object.assign(app, {
    __RUNTIME_KIND: 1,
    _WORKLET: false,
    _IS_FABRIC: true,
    __workletsModuleProxy: moduleFor(app, flags),
  });
}
