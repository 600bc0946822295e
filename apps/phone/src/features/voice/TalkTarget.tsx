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
  const released = useRef(Number.NEGATIVE_INFINITY);
  return (
    <Target
      {...target}
      mayStray
      onPressIn={() => {
        if (!screenReader) onHold();
      }}
      onPressOut={() => {
        released.current = clock.elapsed();
        if (!screenReader) onRelease();
      }}
      // A browser's screen reader clicks, and no finger has left just before.
      onPress={() => {
        if (screenReader || clock.elapsed() - released.current > CLICK_FOLLOWS_MS) onToggle();
      }}
      onActivate={onToggle}
      // Without this, a phone's browser would open its menu in the middle of a sentence.
      onLongPress={() => {}}
    />
  );
}
