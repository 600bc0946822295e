// Who presses twice means the first press: the second one must not hit what has come under the finger, such as a sheet or another
// screen, or what lies below a sheet that leaves.
import { useEffect } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { UNREAD_MS } from '#/design/unread';
import { clock } from '#/platform/clock';

type Place = Pick<GestureResponderEvent['nativeEvent'], 'pageX' | 'pageY'>;

/** So close to each other a hurried finger lands, in points. */
const BESIDE = 24;

let lastPress: Place | undefined;
/** The press that has made something come, or leave. */
let pressedBefore: Place | undefined;
let changedAt = Number.NEGATIVE_INFINITY;

function changeBy(press: Place | undefined) {
  pressedBefore = press;
  changedAt = clock.elapsed();
}

/** Something comes over the screen, until the returned function is called. */
export function comeOver(): () => void {
  const opener = lastPress;
  changeBy(opener);
  // Who has left it by a key or by dragging may want it again at once.
  return () => changeBy(lastPress === opener ? undefined : lastPress);
}

/** Whoever writes, or presses elsewhere, has seen what came, and may want the first place again at once. */
export function hasSeen() {
  pressedBefore = undefined;
}

/** For what comes in the place of something else, such as a screen. Who presses "Back" twice may mean to go back twice. */
export const useComing = (isComing = true) =>
  useEffect(() => {
    if (isComing) comeOver();
  }, [isComing]);

let pressedAt = Number.NEGATIVE_INFINITY;

/** Whether the press that does something just now has followed another one at once. */
export const isSecondPress = () => clock.elapsed() - pressedAt < UNREAD_MS;

const areBeside = (one: Place, other: Place) =>
  Math.hypot(one.pageX - other.pageX, one.pageY - other.pageY) < BESIDE;

/** Whether a finger is where it has made something come, or leave. */
export const isSamePlace = (place: Place) => pressedBefore !== undefined && areBeside(place, pressedBefore);

/** Whether a press there only repeats the one that has just made something come, or leave. */
export const isRepeatedAt = (place: Place) => clock.elapsed() - changedAt < UNREAD_MS && isSamePlace(place);

/** Whether a finger at this place means what lies there now. */
export function isMeantAt(place: Place): boolean {
  if (isRepeatedAt(place)) return false;
  lastPress = place;
  hasSeen();
  return true;
}

function isMeant({ nativeEvent }: GestureResponderEvent): boolean {
  // Keys and screen readers come without a place, or with one that nobody has touched; some keys without an event.
  const { pageX, pageY, detail }: Partial<Place> & { detail?: number } = nativeEvent ?? {};
  return pageX === undefined || pageY === undefined || detail === 0 || isMeantAt({ pageX, pageY });
}

/** What a finger's press does, unless it is such a second one. Presses elsewhere count, and all without a finger. */
export const meantPress = (press: (() => void) | undefined) =>
  press &&
  ((event: GestureResponderEvent) => {
    if (isMeant(event)) press();
    pressedAt = clock.elapsed();
  });
