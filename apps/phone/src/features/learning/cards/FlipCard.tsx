import type { StudyCard } from '@ruvo/protocol/learning/study-answers';
import { spokenText } from '@ruvo/visuals/markdown/spoken-text';
import { useEffect, useMemo, useRef } from 'react';
import { Platform, StyleSheet, useWindowDimensions } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { DURATION, easeOut, REDUCED_MOTION } from '#/design/motion/motion';
import { announce } from '#/design/text/announce';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr } from '#/i18n/lookup';
import { CardFace } from './CardFace';
import { cardFaces } from './card-faces';
import { outOfReach } from './out-of-reach';
import { useSwipeAway } from './useSwipeAway';

interface FlipCardProps {
  card: StudyCard;
  /** Lies under another one. */
  isNext: boolean;
  /** The other one isn't drawn aside. */
  isCovered: boolean;
  /** Tells when this one is drawn aside, and when it is back. */
  onLift: (isAside: boolean) => void;
  flipped: boolean;
  onFlip: () => void;
  /** Tells whether it counted. If not, the card comes back. */
  onSwipe: (rating: 1 | 3) => Promise<boolean>;
}

/** A flashcard. Who has seen its answer may swipe it away: to the right if they knew it. */
export function FlipCard({ card, isNext, isCovered, onLift, flipped, onFlip, onSwipe }: FlipCardProps) {
  const { width } = useWindowDimensions();
  const { gesture, x } = useSwipeAway(flipped, onSwipe);
  const turned = useSharedValue(0);
  useEffect(() => {
    const side = flipped ? 1 : 0;
    turned.value = REDUCED_MOTION ? side : withTiming(side, { duration: DURATION.slow, easing: easeOut });
  }, [flipped, turned]);
  useAnimatedReaction(
    () => x.value !== 0,
    (isAside, wasAside) => {
      if (isAside !== (wasAside ?? false)) scheduleOnRN(onLift, isAside);
    },
  );

  const drawn = useAnimatedStyle(() => ({
    transform: [{ translateX: x.value }, { rotateZ: `${(10 * x.value) / width}deg` }],
  }));
  const front = useAnimatedStyle(() => ({
    opacity: turned.value < 0.5 ? 1 : 0,
    transform: [{ perspective: 1200 }, { rotateY: `${180 * turned.value}deg` }],
  }));
  const back = useAnimatedStyle(() => ({
    opacity: turned.value < 0.5 ? 0 : 1,
    transform: [{ perspective: 1200 }, { rotateY: `${180 + 180 * turned.value}deg` }],
  }));
  const knew = useAnimatedStyle(() => ({ opacity: Math.min(1, Math.max(0, x.value / 100)) }));
  const forgot = useAnimatedStyle(() => ({ opacity: Math.min(1, Math.max(0, -x.value / 100)) }));

  const faces = useMemo(() => cardFaces(card), [card]);
  const words = useMemo(() => spokenText(flipped ? faces.back : faces.front), [faces, flipped]);
  useSpoken(isNext ? null : words);
  const side = tr(flipped ? 'Answer side. Tap to flip back.' : 'Question side. Tap to flip.');
  return (
    <GestureDetector gesture={gesture} touchAction="pan-y">
      <Animated.View {...outOfReach(isNext)} style={[styles.place, isCovered && styles.covered, drawn]}>
        <Target
          label={verbatim(`${side} ${words}`)}
          onPress={() => {
            // A browser ends even a swipe with a press.
            if (x.value !== 0) return;
            tap();
            onFlip();
          }}
          onActivate={onFlip}
          style={styles.target}
        >
          <Animated.View {...outOfReach(flipped)} style={[styles.face, front]}>
            <CardFace label={faces.label} text={faces.front} size={faces.isShort ? 'xl' : 'lg'} />
          </Animated.View>
          <Animated.View {...outOfReach(!flipped)} style={[styles.face, back]}>
            <CardFace label="Answer" text={faces.back} size="lg" page={card.source?.page} />
            <Animated.View style={[styles.wash, { backgroundColor: colors.successSoft }, knew]} />
            <Animated.View style={[styles.wash, { backgroundColor: colors.dangerSoft }, forgot]} />
          </Animated.View>
        </Target>
      </Animated.View>
    </GestureDetector>
  );
}

/** Speaks the side that has come into view. In a browser the focus has gone to the card, which says the same. */
function useSpoken(words: string | null) {
  const last = useRef(words);
  useEffect(() => {
    if (words && words !== last.current && Platform.OS !== 'web') announce(verbatim(words));
    last.current = words;
  }, [words]);
}

const styles = themed(() =>
  StyleSheet.create({
    place: StyleSheet.absoluteFill,
    // No animation: it would show the card a frame after it has come to the top.
    covered: { opacity: 0 },
    target: { flex: 1, borderRadius: radius.xl },
    face: {
      ...StyleSheet.absoluteFill,
      gap: space(2),
      padding: space(5),
      borderRadius: radius.xl,
      backgroundColor: colors.surface,
      backfaceVisibility: 'hidden',
      ...depth.e2,
    },
    wash: { ...StyleSheet.absoluteFill, borderRadius: radius.xl, pointerEvents: 'none' },
  }),
);
