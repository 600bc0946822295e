/*
 * Draws Ruvo's face with its light and makes one button of them: a tap opens the keyboard, and a
 * press held for 250 ms talks until it is let go. The picture is laid out at its large size and
 * scaled down, while the box around it takes the real size, and both move under the same
 * transition. The isHeld ref ties the long press to its release, so onRelease comes only after
 * onTalk. The voice level passes through to the light and the face, and the word being read
 * becomes the face's beat.
 */
import { type Ref, useDeferredValue, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  type CSSTransitionProperties,
  cubicBezier,
  type SharedValue,
} from 'react-native-reanimated';
import { useStore } from 'zustand';
import { AssistantFace, type FaceState } from '#/design/brand/AssistantFace';
import type { MascotPose } from '#/design/brand/mascot';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { EASE, motion } from '#/design/motion/motion';
import { Aura } from './Aura';
import type { ReadAloud } from './read-aloud';

interface OrbProps {
  state: FaceState;
  /** In place of the state's own. */
  pose?: MascotPose;
  /** An answer needs the room. */
  small: boolean;
  /**
   * A shared value: it can change many times a second without rendering this component.
   */
  level: SharedValue<number>;
  aloud: ReadAloud;
  screenReader: boolean;
  onType: () => void;
  onTalk: () => void;
  onRelease: () => void;
  /**
   * For the accessibility action, where nothing can be held down: the same call starts a talk or
   * ends it.
   */
  onToggle: () => void;
  ref?: Ref<View>;
}

const ORB = { large: 132, small: 72 };
const HOLD_MS = 250;
const VALUES = { listening: 'Listening', thinking: 'Thinking', speaking: 'Speaking' } as const;

/** Ruvo's face. A tap opens the keyboard, and who holds it talks. */
export function Orb({ state, pose, small, level, aloud, screenReader, ref, ...on }: OrbProps) {
  // Words count from 0, so the first gives beat 1 and 0 is left to mean that nothing is being
  // read.
  const beat = useStore(aloud.view, (reading) => (reading ? reading.word + 1 : 0));
  // A ref, because it only carries a fact from one touch event to the next and changes nothing on
  // the screen.
  const isHeld = useRef(false);
  // Ruvo fades in, so the first picture needn't wait.
  const isDrawn = useDeferredValue(true, false);
  const listening = state === 'listening';
  // When small, the box is 72 wide and the picture is scaled by 72 / 132, about 0.55. When large,
  // the scale is 1.
  const side = small ? ORB.small : ORB.large;
  const isLively = state === 'listening' || state === 'thinking' || state === 'speaking';
  return (
    <Animated.View style={[{ width: side, height: side }, GROWING]}>
      <Animated.View style={[styles.full, { transform: [{ scale: side / ORB.large }] }, GROWING]}>
        {isDrawn ? <Aura size={2.9 * ORB.large} lively={isLively} level={level} /> : null}
        <Target
          ref={ref}
          label="Ruvo"
          value={state in VALUES ? VALUES[state as keyof typeof VALUES] : 'Ready'}
          hint={
            screenReader ? 'Double-tap to type. Use the Talk action to speak.' : 'Tap to type, hold to talk.'
          }
          actions={[{ name: 'talk', label: listening ? 'Stop talking' : 'Talk to Ruvo', run: on.onToggle }]}
          delayLongPress={HOLD_MS}
          mayStray={listening}
          onLongPress={() => {
            // Set even if no talk comes of it: Home starts none while an answer streams, yet still
            // gets the release.
            isHeld.current = true;
            on.onTalk();
          }}
          // A browser also tells it when the keyboard moves on.
          onPressOut={() => {
            // A short tap ends here too, without having talked. Clearing the flag afterwards keeps
            // a second press-out from releasing twice.
            if (isHeld.current) on.onRelease();
            isHeld.current = false;
          }}
          onPress={() => {
            tap();
            on.onType();
          }}
          onActivate={on.onType}
          style={styles.target}
        >
          {isDrawn ? (
            <View aria-hidden>
              <AssistantFace state={state} pose={pose} size={ORB.large} level={level} beat={beat} />
            </View>
          ) : null}
        </Target>
      </Animated.View>
    </Animated.View>
  );
}

/**
 * Stands below Orb but is read only when Orb renders, and by then the module has run to its end.
 * Greeting uses it too, so it makes way at the same pace as the face shrinks.
 */
export const GROWING = motion<CSSTransitionProperties>({
  transitionProperty: 'all',
  transitionDuration: 320,
  transitionTimingFunction: cubicBezier(...EASE),
});

/**
 * The picture's corner is put at the middle of the box and pulled back by half of 132, which is
 * 66. In the small box it would stick out by 30 on each side, and the scaling brings it in to fit.
 */
const styles = StyleSheet.create({
  // It shrinks towards its middle, which stays in the middle of the room that it takes.
  full: {
    position: 'absolute',
    top: '50%',
    start: '50%',
    width: ORB.large,
    height: ORB.large,
    marginTop: -ORB.large / 2,
    marginStart: -ORB.large / 2,
  },
  target: { width: ORB.large, height: ORB.large, borderRadius: ORB.large / 2 },
});
