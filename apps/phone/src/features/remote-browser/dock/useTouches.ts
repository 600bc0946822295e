import {
  classifyGesture,
  SCROLL_EVERY_MS,
  scrollInput,
  tapInput,
} from '@ruvo/client/remote-browser/touch-input';
import type { BrowserFrame, BrowserInput } from '@ruvo/protocol/computers/remote-browser';
import { useRef } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { isMeantAt } from '#/design/buttons/second-press';
import { clock } from '#/platform/clock';

interface Page {
  tabId: string;
  /** The picture under the finger. */
  frame: () => BrowserFrame | undefined;
  /** How large it is drawn. */
  box: { width: number; height: number };
  canDrive: boolean;
  onInput: (input: BrowserInput) => void;
}

interface Touch {
  /** Where it began, in the picture as it was then: that may change its size under the finger. */
  start: { x: number; y: number };
  box: Page['box'];
  shown: BrowserFrame;
  /** Where it began, on the screen. */
  pageX: number;
  pageY: number;
  /** How much of the way the page has been told. */
  told: { dx: number; dy: number };
  toldAt: number;
}

/** Turns a finger on the picture into presses and scrolls in the page. */
export function useTouches({ tabId, frame, box, canDrive, onInput }: Page) {
  const touch = useRef<Touch | null>(null);

  const wayOf = ({ pageX, pageY }: Touch, { nativeEvent }: GestureResponderEvent) => ({
    dx: nativeEvent.pageX - pageX,
    dy: nativeEvent.pageY - pageY,
  });
  const scroll = (current: Touch, way: Touch['told']) => {
    const { start, box, shown, told } = current;
    const step = { dx: way.dx - told.dx, dy: way.dy - told.dy };
    const input = scrollInput(tabId, start, box, shown, step);
    if (input) onInput(input);
    Object.assign(current, { told: way, toldAt: clock.elapsed() });
  };
  const mayTouch = () => canDrive && frame() !== undefined;

  return {
    onStartShouldSetResponder: mayTouch,
    onMoveShouldSetResponder: mayTouch,
    // A list or a menu that wants the finger too doesn't get it.
    onResponderTerminationRequest: () => false,
    onResponderGrant({ nativeEvent }: GestureResponderEvent) {
      const { locationX: x, locationY: y, pageX, pageY } = nativeEvent;
      const shown = frame();
      touch.current = shown
        ? { start: { x, y }, box, shown, pageX, pageY, told: { dx: 0, dy: 0 }, toldAt: 0 }
        : null;
    },
    onResponderMove(event: GestureResponderEvent) {
      const current = touch.current;
      if (!current || !canDrive) return;
      const way = wayOf(current, event);
      const isDrag = current.toldAt > 0 || classifyGesture(way.dx, way.dy) === 'scroll';
      if (isDrag && clock.elapsed() - current.toldAt >= SCROLL_EVERY_MS) scroll(current, way);
    },
    onResponderRelease(event: GestureResponderEvent) {
      const current = touch.current;
      touch.current = null;
      if (!current || !canDrive) return;
      const way = wayOf(current, event);
      if (current.toldAt > 0 || classifyGesture(way.dx, way.dy) === 'scroll') return scroll(current, way);
      const input = tapInput(tabId, current.start, current.box, current.shown);
      // It may have been for a dialog that lay over the page.
      if (!input || !isMeantAt(current)) return;
      tap();
      onInput(input);
    },
    onResponderTerminate() {
      touch.current = null;
    },
  };
}
