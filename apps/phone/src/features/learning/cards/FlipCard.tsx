import { useEffect, useMemo, useState } from 'react';
import { Platform, StyleSheet, useWindowDimensions } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { DURATION, easeIn, easeOut, REDUCED_MOTION, SPRING } from '#/design/motion/motion';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Markdown } from '#/features/rich-text/Markdown';
import { trf } from '#/i18n/lookup';
import { cardFaces } from './card-faces';
import type { ReviewItem } from './review-session';

interface FlipCardProps {
  item: ReviewItem;
  flipped: boolean;
  onFlip: () => void;
  /** Tells whether it counted. If not, the card comes back. */
  onSwipe: (rating: 1 | 3) => Promise<boolean>;
}

const CLAIM = 14;
const STRAY = 20;
/** Drawn this far, or tossed this fast, a card goes. */
const FAR = 130;
const FAST = 900;

/** A flashcard. Who has seen its answer may swipe it away: to the right if they knew it. */
export function FlipCard({ item: { card }, flipped, onFlip, onSwipe }: FlipCardProps) {
  const { width } = useWindowDimensions();
  const [isDrawn] = useState({ aside: false });
  const turned = useSharedValue(flipped ? 1 : 0);
  const x = useSharedValue(0);
  useEffect(() => {
    const side = flipped ? 1 : 0;
    turned.value = REDUCED_MOTION ? side : withTiming(side, { duration: DURATION.slow, easing: easeOut });
  }, [flipped, turned]);

  const swipe = useMemo(() => {
    const rate = async (rating: 1 | 3) => {
      if (!(await onSwipe(rating))) x.value = withSpring(0, SPRING.sheet);
    };
    const draw = (aside: boolean) => {
      isDrawn.aside = aside;
    };
    return Gesture.Pan()
      .enabled(flipped)
      .activeOffsetX([-CLAIM, CLAIM])
      .failOffsetY([-STRAY, STRAY])
      .onBegin(() => scheduleOnRN(draw, false))
      .onStart(() => scheduleOnRN(draw, true))
      .onUpdate(({ translationX }) => {
        x.value = translationX;
      })
      .onEnd(({ translationX, velocityX }) => {
        const isGone = Math.abs(translationX) > Math.min(FAR, width * 0.3) || Math.abs(velocityX) > FAST;
        if (!isGone) {
          x.value = withSpring(0, SPRING.sheet);
          return;
        }
        const way = translationX > 0 ? 1 : -1;
        x.value = withTiming(way * 1.2 * width, { duration: DURATION.base, easing: easeIn }, (isDone) => {
          if (isDone) scheduleOnRN(rate, way > 0 ? 3 : 1);
        });
      });
  }, [flipped, isDrawn, onSwipe, width, x]);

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

  const faces = cardFaces(card);
  const page = card.source?.page;
  return (
    <GestureDetector gesture={swipe}>
      <Animated.View style={[styles.place, drawn]}>
        <Target
          label={flipped ? 'Answer side. Tap to flip back.' : 'Question side. Tap to flip.'}
          onPress={() => {
            // A browser ends even a swipe with a press.
            if (Platform.OS === 'web' && isDrawn.aside) return;
            tap();
            onFlip();
          }}
          onActivate={onFlip}
          style={styles.place}
        >
          <Animated.View aria-hidden={flipped} style={[styles.face, front]}>
            <Face label={faces.label} text={faces.front} size={faces.isShort ? 'xl' : 'lg'} />
          </Animated.View>
          <Animated.View aria-hidden={!flipped} style={[styles.face, back]}>
            <Face label="Answer" text={faces.back} size="lg" source={page} />
            <Animated.View style={[styles.wash, { backgroundColor: colors.successSoft }, knew]} />
            <Animated.View style={[styles.wash, { backgroundColor: colors.dangerSoft }, forgot]} />
          </Animated.View>
        </Target>
      </Animated.View>
    </GestureDetector>
  );
}

interface FaceProps {
  label: string;
  text: string;
  size: 'lg' | 'xl';
  source?: number;
}

const Face = ({ label, text, size, source }: FaceProps) => (
  <>
    <Text style={styles.label}>{label}</Text>
    <ScrollView contentContainerStyle={styles.words}>
      <Markdown text={text} size={size} center tight />
    </ScrollView>
    {source === undefined ? null : (
      <Text style={styles.label}>{verbatim(trf('From page {page}', { page: source }))}</Text>
    )}
  </>
);

const styles = themed(() =>
  StyleSheet.create({
    place: { flex: 1, minHeight: 280 },
    face: {
      ...StyleSheet.absoluteFill,
      alignItems: 'stretch',
      gap: space(2),
      padding: space(5),
      borderRadius: radius.xl,
      backgroundColor: colors.surface,
      backfaceVisibility: 'hidden',
      ...depth.e2,
    },
    wash: { ...StyleSheet.absoluteFill, borderRadius: radius.xl, pointerEvents: 'none' },
    label: { ...type.small, textAlign: 'center' },
    words: { flexGrow: 1, justifyContent: 'center' },
  }),
);
