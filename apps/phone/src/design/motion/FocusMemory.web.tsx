import { type PropsWithChildren, useEffect, useLayoutEffect, useRef } from 'react';
import { controlsIn, offerFocus } from './keep-focus';

/** Gives the keyboard back to where it was when somebody returns to a screen. */
export function FocusMemory({ inFront, children }: PropsWithChildren<{ inFront: boolean }>) {
  const screen = useRef<HTMLDivElement>(null);
  const last = useRef<EventTarget>(null);
  useEffect(() => {
    const remember = ({ target }: FocusEvent) => {
      last.current = target;
    };
    screen.current?.addEventListener('focusin', remember);
  }, []);
  // Before the screen's heading asks for it.
  useLayoutEffect(() => {
    if (inFront) offerFocus(last.current);
  }, [inFront]);
  useEffect(() => {
    if (inFront && screen.current) offerFocus(controlsIn(screen.current)[0]);
  }, [inFront]);
  return (
    // Tabs stay where they are, one behind the other: the keyboard must not get to those behind.
    <div ref={screen} inert={!inFront} style={{ display: 'contents' }}>
      {children}
    </div>
  );
}
