/*
 * Draws one browser step as a scene: the screenshot or a skeleton, with a load bar, cursor, notes
 * or scroll arrow laid over it as the kind of action asks. Layout measures the width, the height
 * follows from the page's ratio, and the step's page pixels are scaled to that box to aim the
 * cursor. The load bar, notes and arrow are keyed by the call's id, so that a new step mounts them
 * afresh and their entrances play again. The measured width is the only state.
 */
import type { BrowserStepFrame } from '@ruvo/client/transcript/browser-steps';
import { maskIfSecret } from '@ruvo/client/transcript/mask-secret';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { Icon } from '#/design/icons/Icon';
import { DURATION, motion } from '#/design/motion/motion';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { PageSkeleton } from '#/features/thread/steps/PageSkeleton';
import { Shot } from '#/features/thread/steps/Shot';
import { LoadBar } from './LoadBar';
import { GLIDE_MS, ReplayCursor } from './ReplayCursor';

/** The page on which steps tell their places, in pixels. */
const PAGE = { width: 1280, height: 800 };
/**
 * Kinds of action that get a cursor. Others, such as scroll or navigate, show none even when they
 * carry a place.
 */
const POINTING = new Set(['click', 'type', 'select', 'press']);

/** The page as it was at a step, and what the assistant did on it. */
export function ReplayPage({ step }: { step: BrowserStepFrame }) {
  // Zero until the first layout. The aim is zero too until then, which is why the cursor waits for
  // a width above zero.
  const [width, setWidth] = useState(0);
  const { callId, action, status, image, target } = step;
  const { kind, x, y } = action;
  // A view 320 wide gets 320 * 800 / 1280 = 200, so both axes shrink by the same factor.
  const height = (width * PAGE.height) / PAGE.width;
  // Compared with undefined, since 0 is a valid place at the left or top edge.
  const isPlaced = x !== undefined && y !== undefined;
  // At 320 by 200, a step at 640, 400 aims at 160, 100. Without a place it aims at 160, 84, and
  // the note that names the target stands 36 higher, at 48.
  const aim = isPlaced
    ? { x: (x / PAGE.width) * width, y: (y / PAGE.height) * height }
    : { x: width / 2, y: 0.42 * height };
  const isPointing = POINTING.has(kind);
  // Once the step is no longer running the bar goes, though its kind stays the same.
  const isOpening = status === 'running' && (kind === 'open' || kind === 'navigate');
  // The target goes to the mask along with the text. Empty or missing text gives undefined, and so
  // no caption.
  const typed = kind === 'type' && action.text ? maskIfSecret(action.text, target) : undefined;
  const caption = kind === 'press' ? action.key : typed;
  // The picture is keyed by the end of its address: a new image mounts a new layer that fades in
  // while the old one fades out, and steps with the same image keep one layer.
  return (
    <View aria-hidden onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={styles.page}>
      {image ? (
        <Animated.View
          key={image.slice(-40)}
          entering={motion(FadeIn.duration(DURATION.slow))}
          exiting={motion(FadeOut.duration(DURATION.base))}
          style={StyleSheet.absoluteFill}
        >
          <Shot uri={image} style={StyleSheet.absoluteFill} />
        </Animated.View>
      ) : (
        <PageSkeleton />
      )}
      {isOpening ? <LoadBar key={callId} /> : null}
      {isPointing && !isPlaced && target ? (
        <Note key={`at ${callId}`} style={{ top: aim.y - 36 }}>
          <Text numberOfLines={1} style={styles.words}>
            {verbatim(target)}
          </Text>
        </Note>
      ) : null}
      {isPointing && width > 0 ? (
        <ReplayCursor
          callId={callId}
          aim={aim}
          page={{ width, height }}
          presses={kind === 'click' || kind === 'select'}
        />
      ) : null}
      {caption ? (
        <Note key={`typed ${callId}`} delay={GLIDE_MS} style={{ bottom: 12 }}>
          <Icon name="keypad-outline" size={12} color="#ffffff" />
          <Text numberOfLines={1} style={styles.words}>
            {verbatim(caption)}
          </Text>
        </Note>
      ) : null}
      {kind === 'scroll' ? (
        <Animated.View
          key={`scroll ${callId}`}
          entering={motion(FadeIn.duration(DURATION.base))}
          style={styles.scroll}
        >
          <Icon name={action.direction === 'up' ? 'arrow-up' : 'arrow-down'} size={16} color="#ffffff" />
        </Animated.View>
      ) : null}
    </View>
  );
}

interface NoteProps {
  delay?: number;
  /**
   * One edge or the other: the target's note is placed from the top, by the aim, and the caption
   * from the bottom.
   */
  style: { top: number } | { bottom: number };
  children: ReactNode;
}

/** A dark pill in the middle of the page's width. */
const Note = ({ delay = 0, style, children }: NoteProps) => (
  <Animated.View entering={motion(FadeIn.duration(DURATION.base).delay(delay))} style={[styles.place, style]}>
    <View style={styles.note}>{children}</View>
  </Animated.View>
);

/** On pages of any colour. */
const DARK = 'rgba(16,16,20,0.86)';

/**
 * The place style spans the whole width and centres its child, so a note needn't know its own
 * width. The words may shrink, so that long text is cut within the pill's 80% and doesn't push
 * past it.
 */
const styles = themed(() =>
  StyleSheet.create({
    // Pages are measured from the left.
    page: {
      direction: 'ltr',
      width: '100%',
      aspectRatio: PAGE.width / PAGE.height,
      overflow: 'hidden',
      backgroundColor: colors.paper,
    },
    place: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
    note: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      maxWidth: '80%',
      paddingVertical: 4,
      paddingHorizontal: 10,
      borderRadius: radius.full,
      backgroundColor: DARK,
    },
    words: {
      flexShrink: 1,
      fontSize: size.label,
      lineHeight: 18,
      fontWeight: weight.medium,
      color: '#ffffff',
    },
    scroll: {
      position: 'absolute',
      right: 10,
      top: '42%',
      width: 32,
      height: 32,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 16,
      backgroundColor: DARK,
    },
  }),
);
