/*
 * Draws the settings of one account: its title, a line about what is wrong with it, and a row for
 * each of its calendars. A row can show or hide its calendar, or make it the default for new
 * events. Both changes go through patchCalendar, and nothing is kept here: the rows show what the
 * group brings with it.
 */
import type { Calendar } from '@ruvo/protocol/time/calendar';
import { StyleSheet, View } from 'react-native';
import { Target } from '#/design/buttons/Target';
import { Toggle } from '#/design/fields/Toggle';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { isWritable } from '#/features/calendar/event/event-draft';
import { patchCalendar } from '#/features/time/calendar-status';
import { named } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import type { CalendarGroup } from './calendar-groups';

/** What is wrong with an account; nothing while all is well. */
function problemOf(status: string): string | null {
  // An account that is syncing counts as well. Any status not named here, even an unknown one,
  // asks for a new connection.
  if (status === 'ok' || status === 'syncing') return null;
  return status === 'needs_write'
    ? 'Read-only: allow editing in Connections'
    : 'Needs reconnecting in Connections';
}

/** The calendars of one account. */
export function CalendarCard({ group }: { group: CalendarGroup }) {
  // Null leaves out the line below the title.
  const problem = problemOf(group.status);
  return (
    <>
      <SectionTitle>{group.title}</SectionTitle>
      {problem ? <Text style={styles.problem}>{problem}</Text> : null}
      <Card>
        {group.calendars.map(calendarRow)}
        {group.calendars.length === 0 ? <Row title="No calendars yet" /> : null}
      </Card>
    </>
  );
}

/**
 * Called by map as a plain function rather than used as a component, so the key has to stand on
 * the row itself. Only a writable calendar that isn't the default yet offers to become it. The dot
 * is hidden from screen readers, as a colour tells them nothing, and takes the accent colour if
 * the calendar has none.
 */
const calendarRow = (calendar: Calendar) => (
  <Row
    key={calendar.id}
    title={verbatim(calendar.name)}
    subtitle={subtitleOf(calendar)}
    pill={isWritable(calendar) && !calendar.isDefault ? <MakeDefault calendar={calendar} /> : undefined}
    right={
      <View style={styles.end}>
        <View aria-hidden style={[styles.dot, { backgroundColor: calendar.color || colors.accent }]} />
        <Toggle
          label={verbatim(calendar.name)}
          value={calendar.visible}
          onValueChange={(visible) => void patchCalendar(calendar, { visible })}
        />
      </View>
    }
  />
);

/**
 * Being the default goes first, so a default calendar that can't be written to doesn't say that it
 * is read-only. Undefined leaves the row without a second line.
 */
function subtitleOf(calendar: Calendar): string | undefined {
  if (calendar.isDefault) return 'Default for new events';
  return isWritable(calendar) ? undefined : 'Read-only';
}

/**
 * The label adds the calendar's name, because the visible words are the same in each row and
 * wouldn't tell a screen reader's user which one is meant. The words are small, so the area that
 * takes a press reaches 12 points beyond them.
 */
const MakeDefault = ({ calendar }: { calendar: Calendar }) => (
  <Target
    label={verbatim(named(tr('Make default'), calendar.name))}
    hitSlop={12}
    onPress={() => void patchCalendar(calendar, { isDefault: true })}
    style={{ borderRadius: radius.xs }}
  >
    <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.link}>
      Make default
    </Text>
  </Target>
);

/**
 * The dot is round because its radius of 4 is half its side of 8; change them together.
 */
const styles = themed(() =>
  StyleSheet.create({
    problem: { ...type.small, color: colors.warnText, paddingHorizontal: space(4), marginBottom: space(2) },
    end: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    dot: { width: 8, height: 8, borderRadius: 4 },
    link: { fontSize: size.label, lineHeight: 20, fontWeight: weight.medium, color: colors.accentStrong },
  }),
);
