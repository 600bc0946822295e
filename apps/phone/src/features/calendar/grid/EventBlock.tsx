/*
 * Draws one day's piece of an event among the hours, and lets it be pressed, moved and resized.
 * `useBlockDrag` takes its place and times and returns the gestures, the motion and, during a
 * drag, the times in `held`, which the block then shows in place of its own. The block's width and
 * height decide which marks, words and grip have room. Nothing is saved here: a drop goes to
 * `onMove` and a press to `onOpen`.
 */
import { isRecurring } from '@ruvo/client/time/event-series';
import { fmtLongDay, fmtTime, fmtTimeRange } from '@ruvo/client/time/time-formats';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { memo, type RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { Target } from '#/design/buttons/Target';
import { fillEdge } from '#/design/styles';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { colors, shadow } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr, trf } from '#/i18n/lookup';
import { BlockMarks } from './BlockMarks';
import { BlockWords } from './BlockWords';
import type { Grid, Span } from './grid-drags';
import { useBlockDrag } from './useBlockDrag';

interface EventBlockProps {
  e: CalendarEvent;
  /** It overlaps another. */
  conflict: boolean;
  top: number;
  height: number;
  /** From the side on which the hours stand. */
  left: number;
  width: number;
  grid: Grid;
  /** The column of its day. */
  dayIndex: number;
  /** When the hours moved last. */
  scrolledAt: RefObject<number>;
  /**
   * When false, the hint and the grip are left out; the hook is told as well.
   */
  draggable: boolean;
  /**
   * The block is memoized, so this and `onMove` should keep their identity between renders, or
   * every block renders again.
   */
  onOpen: (event: CalendarEvent) => void;
  onMove: (event: CalendarEvent, start: number, end: number) => void;
}

/** In blocks that are narrower or lower than this, there is room for the words or for the marks beside them. */
const NARROW = 72;
/**
 * Meant for a scale of 1 and multiplied by the grid's scale in use: at 1.5, a block is short below
 * 51. The limits for widths aren't scaled.
 */
const SHORT = 34;
const SLIVER = 36;
/**
 * A lower block has no grip for resizing, but the gesture for moving still covers all of it.
 */
const LEAST_WITH_GRIP = 28;
/**
 * The height kept free above the words when the marks stand over them.
 */
const MARK = 13;

/** A piece of an event on one day. */
export const EventBlock = memo(function EventBlock({
  e,
  conflict,
  onOpen,
  onMove,
  ...place
}: EventBlockProps) {
  // `place` holds all props that weren't taken out above, `dayIndex` and `scrolledAt` among them,
  // and goes to the hook as a whole.
  const { top, height, left, width, grid, draggable } = place;
  // The times of the whole event, even where this block is only one day's piece of it.
  const span = { start: Date.parse(e.start), end: Date.parse(e.end) };
  const { gestures, motion, held, press } = useBlockDrag({
    ...place,
    span,
    onDrop: ({ start, end }) => onMove(e, start, end),
    // The target below is given the hook's `press` and not `onOpen`, so that a tap passes through
    // the drag's own handling first.
    onPress: () => onOpen(e),
  });
  const isShort = height < SHORT * grid.scale;
  const isNarrow = width < NARROW;
  // An invitation without an answer yet: it gets a dashed border and loses the coloured edge.
  const isTentative = e.myResponse === 'needsAction';
  const isSliver = width < SLIVER;
  // Decided before the widths, so that an icon which isn't drawn takes no room from the words.
  const hasVideo = Boolean(e.conferenceUrl) && !isShort && !isSliver;
  // With both marks this is 24. A block 100 wide then leaves 100 - 12 - 24 = 64 for words beside
  // them. One that is 60 wide and not short puts the words below instead: they get 60 - 6 = 54 in
  // width, and lose 13 in height.
  const marksWidth = (conflict ? 10 : 0) + (hasVideo ? 14 : 0);
  // Beside them there would be no room for a word, and in a short sliver not even for a letter.
  const isBelowMarks = isNarrow && !isShort && marksWidth > 0;
  const hasWords = !(isShort && isSliver && conflict);
  return (
    <GestureDetector gesture={gestures.move} touchAction="pan-y">
      <Animated.View style={[styles.place, held && styles.lifted, { top, start: left, width }, motion]}>
        <Target
          label={verbatim(spoken(e, span))}
          value={speak(
            verbatim(fmtLongDay(span.start)),
            e.location && verbatim(e.location),
            conflict && 'Conflict',
          )}
          hint={draggable ? 'Long-press and drag to move' : undefined}
          onPress={press}
          style={[styles.block, isNarrow && styles.narrow, isTentative && styles.tentative]}
        >
          {isTentative ? null : <View style={styles.edge} />}
          {hasWords ? (
            <View style={isBelowMarks ? { paddingTop: MARK } : { paddingEnd: marksWidth }}>
              <BlockWords
                title={e.title || tr('(no title)')}
                time={held ? fmtTimeRange(held.start, held.end) : fmtTime(span.start)}
                location={held ? null : e.location}
                width={width - (isNarrow ? 6 : 12) - (isBelowMarks ? 0 : marksWidth)}
                height={height - 2 - (isBelowMarks ? MARK : 0)}
                style={isTentative && { color: colors.text }}
              />
            </View>
          ) : null}
          <BlockMarks conflict={conflict} hasVideo={hasVideo} syncState={e.syncState} />
          {draggable && height >= LEAST_WITH_GRIP ? (
            <GestureDetector gesture={gestures.resize} touchAction="pan-y">
              <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.grip}>
                <View style={styles.bar} />
              </View>
            </GestureDetector>
          ) : null}
        </Target>
      </Animated.View>
    </GestureDetector>
  );
});

/** "Lunch, 1:00 PM to 2:00 PM, repeats" */
function spoken(e: CalendarEvent, { start, end }: Span): string {
  // Conditions that don't hold leave `false` in the list, which the filter takes out before
  // joining. An event whose saving failed also counts as not saved yet.
  const parts = [
    e.title || tr('(no title)'),
    trf('{start} to {end}', { start: fmtTime(start), end: fmtTime(end) }),
    isRecurring(e) && tr('repeats'),
    e.syncState !== 'synced' && tr('not saved yet'),
  ];
  return parts.filter(Boolean).join(', ');
}

/**
 * The words' room is computed from these paddings: 8 + 4 makes the 12 subtracted above, 5 + 1 the
 * 6 of narrow blocks, and the top padding the 2. Change them together. In `tentative`, a padding
 * of 1 and the border of 1 keep the words at the same height.
 */
const styles = themed(() =>
  StyleSheet.create({
    // What lies behind it must not shine through.
    place: {
      position: 'absolute',
      borderRadius: 6,
      backgroundColor: colors.surface,
      zIndex: 1,
      ...fillEdge(),
    },
    lifted: { zIndex: 5, ...shadow.float },
    block: {
      flex: 1,
      overflow: 'hidden',
      paddingTop: 2,
      paddingStart: 8,
      paddingEnd: 4,
      borderRadius: 6,
      backgroundColor: colors.accentSoft,
    },
    narrow: { paddingStart: 5, paddingEnd: 1 },
    edge: { position: 'absolute', top: 0, bottom: 0, start: 0, width: 3, backgroundColor: colors.accent },
    tentative: {
      paddingTop: 1,
      borderWidth: 1,
      borderStyle: 'dashed',
      borderColor: colors.borderStrong,
      backgroundColor: colors.hover,
    },
    grip: {
      position: 'absolute',
      start: 0,
      end: 0,
      bottom: 0,
      height: 12,
      alignItems: 'center',
      justifyContent: 'flex-end',
      paddingBottom: 1,
    },
    bar: { width: 16, height: 2, borderRadius: 2, backgroundColor: colors.accentStrong, opacity: 0.35 },
  }),
);
