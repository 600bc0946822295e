/*
 * Edits when an automation runs. The mode of the form picks the fields, and each of them sends
 * partial changes through onChange, which the editor merges into the rest of the form. So what was
 * set for one mode isn't cleared by choosing another. The trigger is passed in ready-made and
 * isn't edited here: it gives the time zone to show, and feeds the preview of the next runs below
 * the fields.
 */
import { dayKey, startOfDay } from '@ruvo/client/time/days';
import { fmtShortDay, fmtWeekday } from '@ruvo/client/time/time-formats';
import { fmtMinutes } from '@ruvo/client/time/time-of-day';
import type { Trigger } from '@ruvo/protocol/time/triggers';
import { StyleSheet, View } from 'react-native';
import { Chips } from '#/design/buttons/Chips';
import { Stepper } from '#/design/fields/Stepper';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { verbatim, type Words } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { otherZone } from '#/features/time/device-zone';
import { trf } from '#/i18n/lookup';
import { NextRuns } from './NextRuns';
import { PlaceFields } from './PlaceFields';
import { PriceFields } from './PriceFields';
import { daysAhead, stepInterval, stepTime, type TriggerFormProps } from './trigger-form';

/**
 * The modes to choose from. 'price' and 'other' are missing on purpose of the branches below: a
 * form in one of these has no mode chips, so it can't be switched to another kind here.
 */
const MODES = [
  { value: 'once', label: 'Once' },
  { value: 'daily', label: 'Every day' },
  { value: 'weekdays', label: 'Weekdays' },
  { value: 'weekly', label: 'Weekly' },
  { value: 'every', label: 'Every…' },
  { value: 'location', label: 'Place' },
] as const;

/**
 * The values are those of everyUnit, which Interval compares with 'hour' and 'min'.
 */
const UNITS = [
  { value: 'min', label: 'Minutes' },
  { value: 'hour', label: 'Hours' },
] as const;

interface WhenSectionProps extends TriggerFormProps {
  /** Of the automation, or "draft". */
  id: string;
  /** What would be saved now. */
  trigger: Trigger | null;
  /** What a schedule says that can't be edited here. */
  triggerText: Words;
}

/** When an automation runs. */
export function WhenSection({ id, form, trigger, triggerText, onChange }: WhenSectionProps) {
  // 'price' has its own fields, and 'other' is just a row to read. The remaining modes share the
  // chips and one card, where all but 'every' and 'location' end with the time of day. So 'weekly'
  // shows the weekdays and the time, and 'daily' the time alone.
  const { mode } = form;
  return (
    <>
      <SectionTitle>When</SectionTitle>
      {mode === 'price' ? (
        <Card style={styles.price}>
          <PriceFields form={form} onChange={onChange} />
        </Card>
      ) : mode === 'other' ? (
        <Card>
          <Row icon="flash-outline" title={triggerText} subtitle="Set by Ruvo. Ask in chat to change it." />
        </Card>
      ) : (
        <View style={styles.choices}>
          <Chips label="When" value={mode} options={MODES} onChange={(mode) => onChange({ mode })} />
          <Card style={styles.card}>
            {mode === 'once' ? <Days form={form} onChange={onChange} /> : null}
            {mode === 'weekly' ? <Weekdays form={form} onChange={onChange} /> : null}
            {mode === 'every' ? <Interval form={form} onChange={onChange} /> : null}
            {mode === 'location' ? <PlaceFields form={form} onChange={onChange} /> : null}
            {mode !== 'every' && mode !== 'location' ? (
              // A single run is a moment, and shown by the clocks here.
              <Time
                form={form}
                zone={trigger?.type === 'cron' ? otherZone(trigger.tz) : undefined}
                onChange={onChange}
              />
            ) : null}
          </Card>
        </View>
      )}
      <NextRuns id={id} trigger={trigger} />
    </>
  );
}

/**
 * The days on which a single run can take place.
 */
function Days({ form, onChange }: TriggerFormProps) {
  // Looked at again as time goes on, so that the list moves along when midnight passes with the
  // form open.
  const today = useEachSecond(true, startOfDay);
  // The first two days have names of their own. From index 2 on the lookup gives undefined, and
  // the formatted date is used. This relies on daysAhead starting with today.
  const options = daysAhead(today).map((day, index) => ({
    value: dayKey(day),
    label: ['Today', 'Tomorrow'][index] ?? verbatim(fmtShortDay(day)),
  }));
  return (
    <Chips label="Day¦date" inLine value={form.day} options={options} onChange={(day) => onChange({ day })} />
  );
}

/** The first of them was a Sunday, and at noon it is one in the next time zones as well. */
const WEEK = Array.from({ length: 7 }, (_, day) => new Date(2026, 10, 1 + day, 12));

/**
 * The value is the index in WEEK, so 0 is Sunday, 1 is Monday and 6 is Saturday. Month 10 in WEEK
 * is November, as months count from 0. Starting WEEK on another day would put the labels beside
 * the wrong numbers.
 */
const Weekdays = ({ form, onChange }: TriggerFormProps) => (
  <Chips
    label="Day of the week"
    value={form.weekday}
    options={WEEK.map((day, value) => ({ value, label: verbatim(fmtWeekday(day)) }))}
    onChange={(weekday) => onChange({ weekday })}
  />
);

/**
 * Shows timeMin and changes it in steps. stepTime works out the change, which goes on to onChange
 * as it is. The zone appears under the title only if there is one to show.
 */
const Time = ({ form, zone, onChange }: TriggerFormProps & { zone: string | undefined }) => (
  <View style={styles.row}>
    <Row
      title="Time"
      subtitle={zone && verbatim(zone)}
      right={
        <Stepper
          label="Time"
          valueText={verbatim(fmtMinutes(form.timeMin))}
          onStep={(step) => onChange(stepTime(form, step))}
        />
      }
    />
  </View>
);

/**
 * A number and its unit. A change of unit also sets the number anew, to 30 minutes or 1 hour,
 * because the old one would mean something else: 45 minutes would turn into 45 hours. Both go in
 * one change, so the form never holds the new unit with the old number.
 */
const Interval = ({ form, onChange }: TriggerFormProps) => (
  <>
    <View style={styles.row}>
      <Row
        title="Every"
        right={
          <Stepper
            label="Interval"
            valueText={verbatim(trf(form.everyUnit === 'hour' ? '{n} h' : '{n} min', { n: form.everyN }))}
            onStep={(step) => onChange(stepInterval(form, step))}
          />
        }
      />
    </View>
    <Chips
      label="Interval"
      value={form.everyUnit}
      options={UNITS}
      onChange={(everyUnit) => onChange({ everyUnit, everyN: everyUnit === 'min' ? 30 : 1 })}
    />
  </>
);

const styles = StyleSheet.create({
  choices: { gap: space(3) },
  card: { gap: space(3) },
  // The last field keeps its own distance.
  price: { paddingBottom: space(1) },
  // The card has room enough around its only row.
  row: { marginVertical: -space(2.5) },
});
