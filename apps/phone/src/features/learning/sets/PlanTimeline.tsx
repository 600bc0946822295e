/*
 * Draws the sessions of a plan as a vertical list: a rail of check circles joined by lines, with
 * each session's title and facts beside it. The timeline keeps no state of its own. Ticks and
 * presses go up through the two callbacks, and the new plan comes back down as a prop, so a caller
 * without callbacks gets a list to read.
 */
import type { StudyPlan } from '@ruvo/protocol/learning/study-answers';
import type { PlanItem } from '@ruvo/protocol/learning/study-records';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { CheckCircle } from '#/design/icons/CheckCircle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { shortDate } from '#/features/learning/kit/due-label';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import type { LearnTool } from '#/features/learning/kit/tools';
import { joined } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';

interface PlanTimelineProps {
  plan: StudyPlan;
  /** Without it nothing can be ticked off. */
  onToggle?: (item: PlanItem) => void;
  /** Opens what a session works on. */
  onOpen?: (item: PlanItem) => void;
  /**
   * Narrows the gap between sessions from space(5) to space(4). It doesn't take away ticking or
   * opening; leaving out the callbacks does.
   */
  compact?: boolean;
}

/**
 * The Record type makes a new activity in the protocol a type error until it has a tool and a
 * label here.
 */
const ACTIVITIES: Record<PlanItem['activity'], { tool: LearnTool; label: string }> = {
  notes: { tool: 'notes', label: 'Notes' },
  cards: { tool: 'cards', label: 'Flashcards' },
  quiz: { tool: 'quiz', label: 'Quiz' },
  test: { tool: 'test', label: 'Practice test' },
  tutor: { tool: 'tutor', label: 'Ruvo' },
};

/** The sessions until an exam, one below the other. */
export const PlanTimeline = ({ plan: { items }, onToggle, onOpen, compact = false }: PlanTimelineProps) => (
  <View role="list">
    {items.map((item, index) => (
      <View key={item.id} role="listitem" style={styles.row}>
        <View style={styles.rail}>
          <Mark item={item} onToggle={onToggle} />
          {index < items.length - 1 ? <View style={styles.line} /> : null}
        </View>
        <View
          style={[styles.texts, index < items.length - 1 && { paddingBottom: compact ? space(4) : space(5) }]}
        >
          <Session item={item} onOpen={item.ref ? onOpen : undefined} />
        </View>
      </View>
    ))}
  </View>
);

/**
 * The circle stays visible without onToggle, but is disabled. The label names what a press will
 * do, not the present state: a session that is done reads "Mark … not done". A missing done counts
 * as not done. The hitSlop of 10 on every side widens the circle of 24 to a target of 44.
 */
function Mark({ item, onToggle }: { item: PlanItem; onToggle?: (item: PlanItem) => void }) {
  const { title, done = false } = item;
  return (
    <Press
      role="checkbox"
      checked={done}
      disabled={!onToggle}
      dim={false}
      hitSlop={10}
      accessibilityLabel={verbatim(trf(done ? 'Mark {title} not done' : 'Mark {title} done', { title }))}
      onPress={() => onToggle?.(item)}
    >
      <CheckCircle done={done} size={24} />
    </Press>
  );
}

/**
 * A session can be pressed when the timeline has an onOpen and the item has a ref; otherwise the
 * timeline passes no handler.
 */
function Session({ item, onOpen }: { item: PlanItem; onOpen?: (item: PlanItem) => void }) {
  const { title, activity, at, minutes, done } = item;
  // A newer server may know others.
  const { tool, label } = ACTIVITIES[activity] ?? ACTIVITIES.tutor;
  // For a quiz of 30 minutes this joins "Quiz", the short date and "30 min". A session without a
  // date passes no date text.
  const when = joined(tr(label), at && shortDate(at), trf('{minutes} min', { minutes }));
  const content = (
    <>
      <Text numberOfLines={2} style={[styles.title, done && { color: colors.textDim }]}>
        {verbatim(title)}
      </Text>
      <View style={styles.facts}>
        <ToolTile tool={tool} size={24} />
        <Text style={[type.small, styles.when]}>{verbatim(when)}</Text>
      </View>
    </>
  );
  // A plain View, so that a session with nothing to open neither reacts to touch nor sits there as
  // a button.
  if (!onOpen) return <View style={styles.session}>{content}</View>;
  return (
    <Press scale={0.99} onPress={() => onOpen(item)} style={styles.session}>
      {content}
    </Press>
  );
}

/**
 * The rail is as wide as the check circle, 24, so the two must change together. The line takes the
 * height that the circle leaves in its row. The padding under the texts makes that row taller,
 * which is how the line reaches towards the next circle; a margin on the row would leave a hole
 * instead.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: { flexDirection: 'row', gap: space(3) },
    rail: { width: 24, alignItems: 'center' },
    line: { flex: 1, width: 1.5, marginVertical: space(1), backgroundColor: colors.border },
    texts: { flex: 1 },
    session: { gap: space(1) },
    title: { ...type.body, fontWeight: weight.medium },
    facts: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    when: { flex: 1 },
  }),
);
