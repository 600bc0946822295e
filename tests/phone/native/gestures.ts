// The native side of the gesture library, for one finger that is dragged: of all that lies under it and listens
// to drags, the topmost gets this one.
import type { Questions } from '../messages';
import { answers } from './host';
import { now, setTimeout } from './timers';
import { boxOf, viewWith } from './views';

const STATE = { undetermined: 0, failed: 1, began: 2, active: 4, end: 5 };
const TOUCH = { down: 1, move: 2, up: 3 };
/** How a handler is attached whose gesture runs beside the app's own code, not in a worklet. */
const BESIDE_THE_APP = 4;
/**
 * Ten steps of 16 ms: the first move comes 16 ms after the finger is down, the last after about
 * 160 ms.
 */
const STEPS = 10;
const STEP_MS = 16;

/**
 * view and isBesideApp are missing between creating a handler and attaching it.
 */
interface Handler {
  tag: number;
  view?: number;
  isBesideApp?: boolean;
  config: { enabled?: boolean; manualActivation?: boolean; needsPointerData?: boolean };
}

const handlers = new Map<number, Handler>();
/** What the handlers that decide for themselves have decided. */
const decided = new Map<number, number>();

/**
 * Only noted here. A drag under way looks at it with its next step, so the gesture becomes active
 * up to 16 ms later.
 */
export const setGestureState = (tag: number, state: number) => void decided.set(tag, state);

/**
 * Changes for a tag that is unknown or already dropped land on a throwaway object and have no
 * effect.
 */
const change = (tag: number, changes: Partial<Handler>) =>
  void Object.assign(handlers.get(tag) ?? {}, changes);

let tellApp = (_event: string, _payload: object): void => {};

export function gesturesOf(tell: typeof tellApp) {
  tellApp = tell;
  return gestures;
}

const gestures = {
  install: () => true,
  createGestureHandler: (_name: string, tag: number, config: Handler['config']) =>
    void handlers.set(tag, { tag, config }),
  // The config is replaced as a whole, not merged. A handler that was disabled is enabled again
  // when the new one doesn't mention it.
  updateGestureHandler: (tag: number, config: Handler['config']) => change(tag, { config }),
  attachGestureHandler: (tag: number, view: number, action: number) =>
    change(tag, { view, isBesideApp: action === BESIDE_THE_APP }),
  dropGestureHandler: (tag: number) => void handlers.delete(tag),
  flushOperations() {},
  handleSetJSResponder() {},
  handleClearJSResponder() {},
};

function liesUnder([x, y]: [number, number], { view, config }: Handler): boolean {
  const box = viewWith(view) && config.enabled !== false ? boxOf(view) : undefined;
  if (!box) return false;
  // The place within the view, whose edges count as inside. With pageX 20 and a width of 100, an x
  // from 20 to 120 hits.
  const [across, down] = [x - box.pageX, y - box.pageY];
  return across >= 0 && down >= 0 && across <= box.width && down <= box.height;
}

type TellWorklets = (view: number, event: string, payload: object) => void;

export function installGestures(tellWorklets: TellWorklets) {
  // Only the point where the drag starts decides who gets it. The view with the highest tag is
  // taken as the topmost. The answer tells whether there was one and comes at once, while the drag
  // itself still runs on timers.
  answers.swipe = (drag) => {
    const [topmost] = [...handlers.values()]
      .filter((handler) => liesUnder(drag.from, handler))
      .sort((a, b) => (b.view ?? 0) - (a.view ?? 0));
    if (topmost) follow(drag, topmost, tellWorklets);
    return topmost !== undefined;
  };
}

function follow(
  { from, to, speed = 0 }: Questions['swipe'][0],
  handler: Handler,
  tellWorklets: TellWorklets,
) {
  const { tag, view = 0, config } = handler;
  let state = STATE.undetermined;
  const hand = (event: string, payload: object) =>
    handler.isBesideApp ? tellApp(event, payload) : tellWorklets(view, event, payload);

  // Places the finger on the straight line between the two ends. Dragged from x 300 to 100, step 5
  // gives a translation of -100 and an x of 200. The speed only gets its direction from the
  // translation, so it is 0 at step 0. What more returns is spread last and can add to the event
  // or override it.
  const tell = (event: string, step: number, more: (place: object) => object = () => ({})) => {
    const part = step / STEPS;
    const [translationX, translationY] = [(to[0] - from[0]) * part, (to[1] - from[1]) * part];
    const [x, y] = [from[0] + translationX, from[1] + translationY];
    const place = { x, y, absoluteX: x, absoluteY: y };
    hand(event, {
      ...place,
      translationX,
      translationY,
      velocityX: Math.sign(translationX) * speed,
      velocityY: Math.sign(translationY) * speed,
      handlerTag: tag,
      numberOfPointers: 1,
      state,
      timestamp: now(),
      ...more(place),
    });
  };
  const become = (next: number, step: number) => {
    const oldState = state;
    // Set before telling, because tell reads the state: the event must carry the new one next to
    // oldState.
    state = next;
    tell('onGestureHandlerStateChange', step, () => ({ oldState }));
  };
  const touch = (eventType: number, step: number) => {
    // Raw touches go only to handlers that ask for them. They leave the state as it is.
    if (!config.needsPointerData) return;
    tell('onGestureHandlerEvent', step, (place) => {
      const finger = { id: 0, ...place };
      return { eventType, numberOfTouches: 1, allTouches: [finger], changedTouches: [finger] };
    });
  };

  function move(step: number) {
    touch(TOUCH.move, step);
    // An ordinary handler becomes active with the first move. One with manual activation stays at
    // began until setGestureState has said active, which it may do in answer to a touch.
    const mayBegin = !config.manualActivation || decided.get(tag) === STATE.active;
    // The step that activates sends only the change of state. Plain updates begin with the step
    // after it.
    if (state === STATE.began && mayBegin) become(STATE.active, step);
    else if (state === STATE.active) tell('onGestureHandlerEvent', step);
    if (step < STEPS) return setTimeout(() => move(step + 1), STEP_MS);
    touch(TOUCH.up, step);
    // A gesture that never became active ends as failed. The finger is lifted before this, so a
    // handler that watches touches hears of that first.
    become(state === STATE.active ? STATE.end : STATE.failed, step);
  }

  // A decision from an earlier drag must not activate this one. It has to go before the first
  // touch, since the handler may already decide in answer to that.
  decided.delete(tag);
  touch(TOUCH.down, 0);
  become(STATE.began, 0);
  setTimeout(() => move(1), STEP_MS);
}
