import { useRef } from 'react';
import { Target } from '#/design/buttons/Target';
import type { TargetProps } from '#/design/buttons/target-props';
import { clock } from '#/platform/clock';

interface TalkTargetProps extends Omit<TargetProps, 'onPress' | 'onLongPress' | 'onActivate'> {
  /** A finger rests on it, and speaks. */
  onHold: () => void;
  onRelease: () => void;
  /** Begins or ends it, for who can't hold anything. */
  onToggle: () => void;
  screenReader: boolean;
}

/** After a finger a browser clicks, too. */
const CLICK_FOLLOWS_MS = 500;

/** A microphone that listens while somebody holds it. */
export function TalkTarget({ onHold, onRelease, onToggle, screenReader, ...target }: TalkTargetProps) {
  const isDown = useRef(false);
  const released = useRef(Number.NEGATIVE_INFINITY);
  return (
    <Target
      {...target}
      mayStray
      onPressIn={() => {
        isDown.current = true;
        if (!screenReader) onHold();
      }}
      onPressOut={() => {
        isDown.current = false;
        released.current = clock.elapsed();
        if (!screenReader) onRelease();
      }}
      // A browser's screen reader clicks, and no finger is there or has left just before. The Enter key clicks at once, and
      // then holds.
      onPress={() => {
        const isHeld = isDown.current || clock.elapsed() - released.current <= CLICK_FOLLOWS_MS;
        if (screenReader || !isHeld) onToggle();
      }}
      onActivate={onToggle}
      // Without this, a phone's browser would open its menu in the middle of a sentence.
      onLongPress={() => {}}
    />
  );
}
