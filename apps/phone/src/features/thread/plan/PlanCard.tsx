/*
 * Draws a turn's plan as a card: a count and a progress bar above one row for each entry. PlanCard
 * mounts Plan only when there are entries, Plan works out the numbers, and Entry sets the text of
 * a row and leaves its symbol to Mark. Two flags travel down together: isNew is fixed when Plan
 * mounts and decides about entrances, while live follows the turn and decides whether a spinner
 * may turn.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { CheckMark } from '#/design/icons/CheckMark';
import { Glyph } from '#/design/icons/Glyph';
import { IconTile } from '#/design/icons/IconTile';
import { CARD_WIDTH } from '#/design/layout-widths';
import { cardIn, fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { RESIZING } from '#/design/motion/resizing';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Spinner } from '#/design/status/Spinner';
import { Card } from '#/design/surfaces/Card';
import { CHROME_MAX_SCALE, TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { FirstLine } from '#/features/thread/steps/FirstLine';
import { trf } from '#/i18n/lookup';
import type { PlanEntry } from './plan';

interface PlanCardProps {
  /**
   * Rows are keyed by their position in this list. A change in place keeps its row mounted, and an
   * added position mounts a new one. planOf lets ids repeat, so they would not do as keys.
   */
  items: PlanEntry[];
  /** The turn goes on. */
  live: boolean;
}

/** The assistant's own list of what it has to do. */
export const PlanCard = memo(({ items, live }: PlanCardProps) =>
  items.length > 0 ? <Plan items={items} live={live} /> : null,
);

/**
 * Kept apart from PlanCard so that its state starts with the first entry: isNew takes the value
 * that live has at that moment, not the one from when the plan was still empty.
 */
function Plan({ items, live }: PlanCardProps) {
  // Only what is new comes in; a plan that is scrolled back into sight was there before.
  const [isNew] = useState(live);
  // Cancelled entries keep their row but leave the count. Two completed, one pending and one
  // cancelled give 2 of 3, and the bar gets 2 / 3. If all are cancelled, the bar gets 0, because 0
  // / 0 would be NaN.
  const planned = items.filter(({ status }) => status !== 'cancelled');
  const done = planned.filter(({ status }) => status === 'completed').length;
  const count = verbatim(trf('{done} of {total} done', { done, total: planned.length }));
  return (
    <Animated.View
      entering={isNew ? cardIn() : undefined}
      layout={RESIZING}
      style={CARD_WIDTH}
      role="group"
      aria-label={trf('Plan, {done} of {total} done', { done, total: planned.length })}
    >
      <Card style={styles.card}>
        <View style={styles.head}>
          <IconTile glyph="list" />
          <Text numberOfLines={1} maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.title}>
            Plan
          </Text>
          <Text aria-live="polite" maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.count}>
            {count}
          </Text>
        </View>
        <ProgressBar share={planned.length > 0 ? done / planned.length : 0} />
        <View style={styles.entries}>
          {items.map((item, index) => (
            <Animated.View key={index} entering={isNew ? fade(DURATION.base) : undefined}>
              <Entry item={item} live={live} isNew={isNew} />
            </Animated.View>
          ))}
        </View>
      </Card>
    </Animated.View>
  );
}

/**
 * Typed by status, so a status added to PlanEntry does not compile until it has words here. Entry
 * uses them both for the spoken row and for the label of the mark.
 */
const STATES: Record<PlanEntry['status'], string> = {
  pending: 'Not started',
  in_progress: 'In progress',
  completed: 'Done',
  cancelled: 'Cancelled',
};

interface EntryProps {
  item: PlanEntry;
  live: boolean;
  /** A check mark draws itself. */
  isNew: boolean;
}

function Entry({ item: { text, status }, live, isNew }: EntryProps) {
  // Both dim the text, but only a cancelled entry is struck through.
  const isOver = status === 'completed' || status === 'cancelled';
  return (
    <View {...spokenAs(speak(verbatim(text), STATES[status]))} style={styles.entry}>
      <FirstLine height={type.ui.lineHeight}>
        <View role="img" aria-label={textOf(STATES[status])} style={styles.mark}>
          <Mark status={status} live={live} isNew={isNew} />
        </View>
      </FirstLine>
      <Text
        style={[
          styles.text,
          isOver && { color: colors.textDim },
          status === 'in_progress' && { fontWeight: weight.medium },
          status === 'cancelled' && { textDecorationLine: 'line-through' },
        ]}
      >
        {verbatim(text)}
      </Text>
    </View>
  );
}

/**
 * The order matters: the last return takes what is left, which is a pending entry or one in
 * progress after the turn has ended.
 */
function Mark({ status, live, isNew }: Omit<EntryProps, 'item'> & Pick<PlanEntry, 'status'>) {
  if (status === 'completed') {
    // This is about the card and not the entry: in a card that mounted during the turn, an entry
    // completed minutes later still gets the mark that draws itself.
    return isNew ? (
      <CheckMark size={16} />
    ) : (
      <Glyph name="check" size={16} color={colors.success} stroke={2.2} />
    );
  }
  if (status === 'cancelled') return <Glyph name="x" size={14} color={colors.textDim} />;
  // A turn can end with an entry still in progress. Without the check of live its spinner would
  // turn on; so it gets the ring instead, in the text colour to set it apart from a pending one.
  if (status === 'in_progress' && live) return <Spinner size={14} color={colors.text} />;
  return (
    <View
      style={[styles.ring, { borderColor: status === 'in_progress' ? colors.text : colors.borderStrong }]}
    />
  );
}

/**
 * The ring's radius is half its width of 14, which makes it a circle. Its border colour comes from
 * Mark, as it depends on the status.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3) },
    head: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    title: { ...type.heading, flex: 1 },
    count: { ...type.caption, fontVariant: ['tabular-nums'] },
    entries: { gap: space(2) },
    entry: { flexDirection: 'row', gap: space(3) },
    // Below the middle of the card's icon.
    mark: { width: 20, height: 20, marginHorizontal: 6, alignItems: 'center', justifyContent: 'center' },
    text: { ...type.ui, flex: 1, minWidth: 0 },
    ring: { width: 14, height: 14, borderWidth: 1.5, borderRadius: 7 },
  }),
);
