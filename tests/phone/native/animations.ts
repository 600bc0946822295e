// The native side of the two animation libraries: the one whose animations are worklets, and React Native's own.
import { installGestures, setGestureState } from './gestures';
import { fault } from './host';
import { now, setTimeout } from './timers';
import { animate, boxOf, type Node, viewOf, watchEvents } from './views';
import { catchUp, copyTo, type Thread, ui } from './worklets';

const FRAME_MS = 1000 / 60;

const nothing = () => {};
const silent = (...names: string[]) => Object.fromEntries(names.map((name) => [name, nothing]));

interface EventHandler {
  worklet: object;
  event: string;
  /** -1 for all of them. */
  view: number;
}

const handlers = new Map<number, EventHandler>();
/**
 * One counter numbers both event handlers and keyboard subscriptions, so no two of them share an
 * id.
 */
let last = 0;

/** Hands an event to the worklets that wait for it. */
function tellWorklets(tag: number, event: string, payload: object) {
  catchUp();
  // Goes through a copy, because a worklet may lead to handlers being added or removed. One added
  // meanwhile first hears the next event.
  for (const handler of [...handlers.values()]) {
    if (handler.event !== event || ![-1, tag].includes(handler.view)) continue;
    try {
      // Each handler's microtasks run before the next handler starts. An error is reported as a
      // fault and doesn't keep the event from the others.
      copyTo(ui, handler.worklet)(now(), { ...payload, eventName: event });
      ui.__callMicrotasks();
    } catch (error) {
      fault('crash on the UI thread', error);
    }
  }
}

/** What worklets find in the global scope of their thread. */
const forWorklets: Thread = {
  _updateProps(changes: { shadowNodeWrapper: object; updates: Node['props'] }[]) {
    for (const { shadowNodeWrapper, updates } of changes) animate(shadowNodeWrapper, updates);
  },
  _dispatchCommand: nothing,
  // Gives null for a view that is gone or has no box.
  _measure: (reference: object) => boxOf(viewOf(reference)?.tag) ?? null,
  _getAnimationTimestamp: now,
  _setGestureState: setGestureState,
  _obtainProp: (reference: object, name: string) => viewOf(reference)?.props[name],
  _notifyAboutProgress: nothing,
  _notifyAboutEnd: nothing,
};

export function reanimated() {
  // Views name their events "topScroll" where worklets register for "onScroll", so the beginning
  // is exchanged. Gestures reach tellWorklets with their names unchanged.
  watchEvents((tag, type, payload) => tellWorklets(tag, type.replace(/^top/, 'on'), payload));
  installGestures(tellWorklets);
  Object.assign(ui, forWorklets);
  const proxy = {
    ...silent(
      'applyCSSAnimations',
      'configureLayoutAnimationBatch',
      'markNodeAsRemovable',
      'registerCSSKeyframes',
      'runCSSTransition',
      'setDynamicFeatureFlag',
      'setShouldAnimateExitingForTag',
      'setViewStyle',
      'unmarkNodeAsRemovable',
      'unregisterCSSAnimations',
      'unregisterCSSKeyframes',
      'unregisterCSSTransition',
      'unregisterSensor',
      'unsubscribeFromKeyboardEvents',
    ),
    // The id given back is the only way to remove the handler again through
    // unregisterEventHandler.
    registerEventHandler(worklet: object, event: string, view: number) {
      handlers.set(++last, { worklet, event, view });
      return last;
    },
    unregisterEventHandler: (id: number) => void handlers.delete(id),
    // Answers through the callback before the call returns, with undefined if the view isn't
    // found.
    getViewProp: (reference: object, name: string, hear?: (value: unknown) => void) =>
      hear?.(viewOf(reference)?.props[name]),
    getStaticFeatureFlag: () => false,
    getSettledUpdates: () => [],
    // Reanimated reads -1 as a sensor that isn't available.
    registerSensor: () => -1,
    subscribeForKeyboardEvents: () => ++last,
  };
  return {
    // The proxy becomes global only when the library asks for its installation, and true tells it
    // that this worked.
    installTurboModule() {
      Object.assign(globalThis, { __reanimatedModuleProxy: proxy });
      return true;
    },
  };
}

/** React Native's own animations jump to their end when their time is over. */
export function nativeAnimated() {
  interface Animation {
    value?: number;
    done: (end: { finished: boolean; value?: number; offset: number }) => void;
  }
  const running = new Map<number, Animation>();
  // The entry is removed before done is called, so each animation is reported once: a timer that
  // fires after stopAnimation finds no entry and does nothing. It also lets done start an
  // animation under the same id without losing it.
  const end = (id: number, finished: boolean) => {
    const animation = running.get(id);
    running.delete(id);
    animation?.done({ finished, value: animation.value, offset: 0 });
  };
  return {
    ...silent(
      'addAnimatedEventToView',
      'addListener',
      'connectAnimatedNodes',
      'connectAnimatedNodeToView',
      'createAnimatedNode',
      'disconnectAnimatedNodeFromView',
      'disconnectAnimatedNodes',
      'dropAnimatedNode',
      'extractAnimatedNodeOffset',
      'finishOperationBatch',
      'flattenAnimatedNodeOffset',
      'removeAnimatedEventFromView',
      'removeListeners',
      'restoreDefaultValues',
      'setAnimatedNodeOffset',
      'setAnimatedNodeValue',
      'startListeningToAnimatedNodeValue',
      'startOperationBatch',
      'stopListeningToAnimatedNodeValue',
      'updateAnimatedNodeConfig',
    ),
    queueAndExecuteBatchedOperations: null,
    // Nodes aren't kept here, so each one answers 0.
    getValue: (_tag: number, hear: (value: number) => void) => hear(0),
    startAnimatingNode(
      id: number,
      _tag: number,
      { frames = [], toValue, iterations = 1 }: { frames?: number[]; toValue?: number; iterations?: number },
      done: Animation['done'],
    ) {
      // No steps in between are shown; toValue is kept to be reported at the end. With 60 frames
      // and 2 iterations the end comes after 60 × 16.67 × 2, or about 2000 ms. An endless
      // animation gets no timer and stays until stopAnimation. Without frames the end still comes
      // through a timer, after this call has returned.
      running.set(id, { done, value: toValue });
      // A negative number of times is for ever.
      if (iterations > 0) setTimeout(() => end(id, true), frames.length * FRAME_MS * iterations);
    },
    stopAnimation: (id: number) => end(id, false),
  };
}
