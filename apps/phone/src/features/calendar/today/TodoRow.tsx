import { fmtTime } from '@ruvo/client/time/time-formats';
import type { Todo } from '@ruvo/protocol/time/todos';
import { type Href, router } from 'expo-router';
import { memo, type ReactNode } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { Dot } from '#/design/status/Dot';
import { Pill, type Tone } from '#/design/status/Pill';
import { useHeld } from '#/design/status/useHeld';
import { styles as kit } from '#/design/styles';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import type { Press } from '#/features/approvals/AnswerRow';
import { Check } from './Check';
import { SwipeRow } from './SwipeRow';
import { putTodo } from './todo-actions';

interface TodoRowProps {
  t: Todo;
  /**
   * Wraps a press on the check. A swipe calls `onCheck` without it.
   */
  press: Press;
  onCheck: (todo: Todo) => void;
  onMenu: (todo: Todo) => void;
  /** Shows an event in the calendar. */
  onOpenEvent?: (id: string) => void;
  /**
   * Drawn after the texts. Rows that can't be reordered, such as those Ruvo is working on, get
   * none.
   */
  grip?: ReactNode;
}

export const TodoRow = memo(({ t, press, onCheck, onMenu, onOpenEvent, grip }: TodoRowProps) => {
  const title = verbatim(t.title);
  return (
    <SwipeRow id={t.id} isEnabled={!t.doneAt} onCheck={() => onCheck(t)} onPlan={(day) => putTodo(t, day)}>
      <View style={styles.row}>
        <View style={styles.line} />
        <View style={[styles.check, { height: LINE * useFontScale(ROW_MAX_SCALE) }]}>
          <Check done={!!t.doneAt} label={title} onPress={() => press(() => onCheck(t))} />
        </View>
        <TodoTexts t={t} onOpen={t.doneAt ? undefined : openerOf(t, onOpenEvent)} onMenu={() => onMenu(t)} />
        {grip}
      </View>
    </SwipeRow>
  );
});

function openerOf({ sessionId, scheduledEventId }: Todo, onOpenEvent?: (id: string) => void) {
  // Encoded, so that a slash or question mark in the id can't change the route.
  if (sessionId) return () => router.navigate(`/session/${encodeURIComponent(sessionId)}` as Href);
  if (scheduledEventId && onOpenEvent) return () => onOpenEvent(scheduledEventId);
}

interface TodoTextsProps {
  t: Todo;
  onOpen?: () => void;
  onMenu: () => void;
}

/**
 * In milliseconds. The dot and the spoken "Saving…" both follow what `useHeld` makes of the
 * pending state, not the state itself.
 */
const SLOW_MS = 1000;

function TodoTexts({ t, onOpen, onMenu }: TodoTextsProps) {
  const title = verbatim(t.title);
  const time = t.dueAt ? verbatim(fmtTime(Date.parse(t.dueAt))) : null;
  // Drawn below the title and also joined into the spoken label, so the two can't differ.
  const pills = pillsOf(t);
  const isWaiting = useHeld(t.syncState === 'pending', SLOW_MS);
  return (
    <View {...menuKey(onMenu)} style={styles.texts}>
      <Target
        label={speak(title, time, ...pills.map(({ label }) => label), isWaiting && 'Saving…')}
        hint="Long-press for more"
        onPress={
          onOpen &&
          (() => {
            // Belongs to the press alone: `onActivate` gets the bare `onOpen`.
            tap();
            onOpen();
          })
        }
        onActivate={onOpen}
        onLongPress={onMenu}
        style={styles.target}
      >
        <Text
          numberOfLines={useMostLines(2)}
          maxFontSizeMultiplier={ROW_MAX_SCALE}
          style={[kit.rowTitle, t.doneAt && styles.done]}
        >
          {title}
        </Text>
        {time || pills.length > 0 ? (
          <View style={styles.details}>
            {time ? <Text style={type.small}>{time}</Text> : null}
            {pills.map((pill) => (
              <Pill key={pill.label} {...pill} />
            ))}
          </View>
        ) : null}
      </Target>
      {/* Beside the texts: a line that came and went with each change would move the whole list. */}
      {isWaiting ? (
        <View role="img" aria-label={textOf('Saving…')} style={styles.waiting}>
          <Dot tone="warn" size={6} />
        </View>
      ) : null}
    </View>
  );
}

/** Browsers open menus by a key and by the other mouse button, too. */
const menuKey = (onMenu: () => void): object =>
  Platform.OS === 'web'
    ? {
        onContextMenu: (event: Event) => {
          // Otherwise the browser would open its own menu as well.
          event.preventDefault();
          onMenu();
        },
      }
    : {};

function pillsOf({ priority, carriedOver, runStatus, syncState }: Todo): { label: string; tone: Tone }[] {
  return [
    priority === 3 && ({ label: 'High', tone: 'bad' } as const),
    priority === 2 && ({ label: 'Medium', tone: 'warn' } as const),
    carriedOver && ({ label: 'Carried over', tone: 'dim' } as const),
    runStatus === 'running' && ({ label: 'Working', tone: 'busy' } as const),
    runStatus === 'needs_input' && ({ label: 'Needs you', tone: 'warn' } as const),
    syncState === 'error' && ({ label: 'Not saved', tone: 'bad' } as const),
  ].filter((pill) => pill !== false);
}

/**
 * The check is one title line high, scaled up to the same cap as the title. It therefore stays
 * centred on the first line when the title wraps or the font grows: at a scale of 1.2, both are
 * 1.2 times as high.
 */
const LINE = kit.rowTitle.lineHeight;
/**
 * Shared by the check and the texts, so that both start at the same height. Change it for both or
 * they drift apart.
 */
const PADDING = 14;

const styles = themed(() =>
  StyleSheet.create({
    row: { flexDirection: 'row', gap: space(3), paddingHorizontal: space(4), alignItems: 'center' },
    line: {
      position: 'absolute',
      top: 0,
      start: 50,
      end: space(4),
      height: StyleSheet.hairlineWidth,
      backgroundColor: colors.border,
    },
    check: { alignSelf: 'flex-start', justifyContent: 'center', marginTop: PADDING },
    texts: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space(2) },
    target: { flex: 1, paddingVertical: PADDING, gap: space(1.5), borderRadius: radius.sm },
    done: { color: colors.textFaint, textDecorationLine: 'line-through' },
    details: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space(2), rowGap: 4 },
    waiting: { width: 6 },
  }),
);
