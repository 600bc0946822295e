/*
 * Draws the editable fields of one event and puts into words what a newer copy of that event says.
 * The form keeps no state: what it shows comes from the draft, and each edit goes out through
 * onChange as a change to one field, which the caller merges and hands back. The draft stores a
 * start and a length rather than an end, so the end is derived whenever it has to be shown. The
 * reminder labels serve both the chips and the text about newer values, so the two read alike.
 */
import { addDays, addMinutes, dayAfter } from '@ruvo/client/time/days';
import { SNAP_MIN } from '@ruvo/client/time/event-drags';
import { fmtDatedDay, fmtTime, fmtTimeRange } from '@ruvo/client/time/time-formats';
import type { Calendar } from '@ruvo/protocol/time/calendar';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Field } from '#/design/fields/Field';
import { Stepper } from '#/design/fields/Stepper';
import { Pill } from '#/design/status/Pill';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { textOf, verbatim, type Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { ONLY_ON_PHONES } from '#/features/time/reminders/only-on-phones';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { ChoiceChips } from './ChoiceChips';
import { type EventDraft, endOf, isWritable, REPEATS } from './event-draft';
import { minutesLabel } from './minutes-label';
import { whenOf } from './when-of';

/**
 * In minutes. A length that isn't listed, such as 48, leaves no chip chosen; the summary below
 * still shows the real end.
 */
const LENGTHS = [15, 30, 45, 60, 90, 120];

/** Minutes before the start. Null stands for the default of ten. */
const REMINDERS = [[], [5], null, [30], [60]];

/**
 * Only the first entry is named: [] gives "None", null falls through to ten minutes, and [30, 5]
 * would read as thirty.
 */
const reminderLabel = (minutes: number[] | null) =>
  minutes?.length === 0 ? 'None' : verbatim(minutesLabel(minutes?.[0] ?? 10));

/**
 * The caller owns the draft and the reason for a failed save; nothing here writes to the calendar.
 */
interface EventFormProps {
  draft: EventDraft;
  calendars: readonly Calendar[];
  /** Why it wasn't saved when that was last tried. */
  why: string | null;
  /** Whoever opened it is to begin with the title. */
  autoFocus: boolean;
  /**
   * Gets only the fields that changed, so the caller has to spread them over the whole draft.
   */
  onChange: (change: Partial<EventDraft>) => void;
  onSubmit: () => void;
}

/**
 * A whole day hides the start time, the length and the reminder, but their values stay in the
 * draft. A custom repetition isn't among the options, so it is shown as a pill that can't be
 * picked again once another is chosen. Reminders are compared as JSON because they are arrays: the
 * draft's [5] is another object than the [5] in the list, and null has to match null.
 */
export function EventForm(props: EventFormProps) {
  const { draft, calendars, why, autoFocus, onChange, onSubmit } = props;
  // Stepping the day or the start leaves durMin alone, so the end moves along: 13:00 with 60
  // minutes ends at 14:00, and a day later still lasts an hour.
  const { start, durMin, allDay } = draft;
  // Calendars that can only be read are no place to save to. With one writable calendar or none
  // there is nothing to choose, and the chips are left out.
  const writable = calendars.filter(isWritable);
  return (
    <View>
      <Live>{why ? <Text style={styles.why}>{why}</Text> : null}</Live>
      <Field
        placeholder="Title"
        autoCapitalize="sentences"
        autoCorrect
        maxLength={500}
        returnKeyType="done"
        autoFocus={autoFocus}
        value={draft.title}
        onChangeText={(title) => onChange({ title })}
        onSubmitEditing={onSubmit}
      />
      <View style={styles.times}>
        <Line label="Day¦date">
          <Stepper
            label="day"
            valueText={verbatim(fmtDatedDay(start, clock.now()))}
            onStep={(step) => onChange({ start: addDays(start, step) })}
          />
        </Line>
        {allDay ? null : (
          <Line label="Starts">
            <Stepper
              label="start time"
              valueText={verbatim(fmtTime(start))}
              onStep={(step) => onChange({ start: addMinutes(start, step * SNAP_MIN) })}
            />
          </Line>
        )}
      </View>
      {allDay ? null : (
        <ChoiceChips
          inLine
          label="Length"
          options={LENGTHS.map((value) => ({ value, label: verbatim(minutesLabel(value)) }))}
          isChosen={(value) => value === durMin}
          onChoose={(durMin) => onChange({ durMin })}
        />
      )}
      <Text style={styles.summary}>{verbatim(summaryOf(draft))}</Text>
      {writable.length > 1 ? (
        <ChoiceChips
          label="Calendar"
          options={writable.map(({ id, name }) => ({ value: id, label: verbatim(name) }))}
          isChosen={(id) => id === draft.calendarId}
          onChoose={(calendarId) => onChange({ calendarId })}
        />
      ) : null}
      <ChoiceChips
        label="Repeat"
        options={REPEATS.map(({ key, label }) => ({ value: key, label }))}
        isChosen={(key) => key === draft.repeat}
        onChoose={(repeat) => onChange({ repeat })}
      >
        {draft.repeat === 'custom' ? <Pill label="Custom" /> : null}
      </ChoiceChips>
      {/* Nobody is reminded of a whole day. */}
      {allDay ? null : (
        <ChoiceChips
          label="Reminder"
          options={REMINDERS.map((value) => ({ value, label: reminderLabel(value) }))}
          isChosen={(minutes) => JSON.stringify(minutes) === JSON.stringify(draft.reminders)}
          onChoose={(reminders) => onChange({ reminders })}
        />
      )}
      {ONLY_ON_PHONES && !allDay ? <Text style={styles.summary}>{ONLY_ON_PHONES}</Text> : null}
      <Field
        label="Location"
        autoCapitalize="words"
        maxLength={1000}
        value={draft.location}
        onChangeText={(location) => onChange({ location })}
      />
      <Field
        label="Notes¦event"
        multiline
        autoCapitalize="sentences"
        autoCorrect
        maxLength={20_000}
        value={draft.notes}
        onChangeText={(notes) => onChange({ notes })}
      />
    </View>
  );
}

/** Beside the day and the time at which it begins. */
function summaryOf(draft: EventDraft): string {
  const { start, allDay } = draft;
  // For whole days this rounds to full days, at least one, so the comparison below is between
  // midnights.
  const end = endOf(draft);
  // One whole day ends exactly at dayAfter(start) and reads "All day", since the date already
  // stands above. With 2880 minutes the end is a day later than that, so the full span is written
  // out.
  if (allDay) return end > dayAfter(start) ? whenOf({ start, end, allDay }) : tr('All day');
  return fmtTimeRange(start, end);
}

/** What the event says elsewhere, of the parts that would be replaced. */
export function newerText(
  newer: Partial<EventDraft>,
  draft: EventDraft,
  calendars: readonly Calendar[],
): string {
  // What didn't change is undefined here, and stays out of the text.
  const { title, start, durMin, calendarId, repeat, reminders, location, notes } = newer;
  // A newer start may come without a length, or the reverse. The draft fills the gap, so that
  // endOf has both.
  const times = { ...draft, ...newer };
  // Reminders are tested against undefined, not for truth, because null is a value of its own and
  // reads as ten minutes. "Custom" has no entry in REPEATS, hence the fallback.
  return joined(
    title,
    (start !== undefined || durMin !== undefined) && whenOf({ ...times, end: endOf(times) }),
    calendars.find(({ id }) => id === calendarId)?.name,
    repeat && textOf(REPEATS.find(({ key }) => key === repeat)?.label ?? 'Custom'),
    reminders !== undefined && textOf(reminderLabel(reminders)),
    location,
    notes,
  );
}

/**
 * The label is hidden from screen readers because the stepper beside it carries a label of its
 * own.
 */
const Line = ({ label, children }: { label: Words; children: ReactNode }) => (
  <View style={styles.line}>
    <Text aria-hidden style={type.body}>
      {label}
    </Text>
    {children}
  </View>
);

/**
 * Tabular digits are equally wide, so the summary doesn't shift while the time is stepped.
 */
const styles = themed(() =>
  StyleSheet.create({
    why: { ...type.small, color: colors.dangerText, marginBottom: space(3) },
    times: { gap: space(2), marginBottom: space(4) },
    line: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      columnGap: space(3),
      rowGap: space(1),
    },
    summary: { ...type.small, marginTop: -space(1), marginBottom: space(4), fontVariant: ['tabular-nums'] },
  }),
);
