// The on-screen keyboard: it comes with the focus of a field, and goes when no field has it.
import type { Phone } from '../messages';
import { watchFocus } from './focus';
import { answers } from './host';
import { now, setTimeout } from './timers';
import { emit, viewsNamed } from './views';

const HEIGHT = 300;
const MOVE_MS = 250;
const STEPS = 5;

export function installKeyboard(
  { width, height }: Phone,
  emitToApp: (event: string, payload: object) => void,
) {
  let target = -1;
  let isUp = false;
  let isMoving = false;
  answers.keyboard = () => (isMoving ? 'moving' : isUp ? 'up' : 'down');

  const stateAt = (progress: number) => ({
    progress,
    height: progress * HEIGHT,
    duration: MOVE_MS,
    target,
    type: 'default',
    appearance: 'light',
  });
  /** Tells the views of the keyboard library. */
  const tellViews = (event: string, progress: number) => {
    for (const { tag } of viewsNamed('KeyboardControllerView')) emit(tag, event, stateAt(progress));
  };
  const tellLibrary = (event: string) =>
    emitToApp(`KeyboardController::${event}`, { ...stateAt(isUp ? 1 : 0), timestamp: now() });

  function follow() {
    const wanted = target !== -1;
    if (wanted === isUp) return;
    isUp = wanted;
    isMoving = true;
    tellLibrary(wanted ? 'keyboardWillShow' : 'keyboardWillHide');
    tellViews('topKeyboardMoveStart', wanted ? 1 : 0);
    setTimeout(() => move(1, wanted), MOVE_MS / STEPS);
  }

  function move(step: number, up: boolean) {
    // The focus has changed again meanwhile.
    if (up !== isUp) return;
    const progress = up ? step / STEPS : 1 - step / STEPS;
    tellViews('topKeyboardMove', progress);
    if (step < STEPS) return setTimeout(() => move(step + 1, up), MOVE_MS / STEPS);
    isMoving = false;
    tellViews('topKeyboardMoveEnd', progress);
    tellLibrary(up ? 'keyboardDidShow' : 'keyboardDidHide');
    // Of React Native's own events, Android sends only these two.
    const endCoordinates = {
      screenX: 0,
      screenY: height - progress * HEIGHT,
      width,
      height: progress * HEIGHT,
    };
    emitToApp(up ? 'keyboardDidShow' : 'keyboardDidHide', {
      duration: 0,
      easing: 'keyboard',
      endCoordinates,
    });
  }

  watchFocus((tag = -1) => {
    target = tag;
    // From one field to the next the keyboard stays.
    setTimeout(follow, 0);
  });
}
