import { fmtMinutes } from '@ruvo/client/time/time-of-day';
import { type PropsWithChildren, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Segmented } from '#/design/fields/Segmented';
import { Stepper } from '#/design/fields/Stepper';
import { goToPlace } from '#/design/headers/go-to-place';
import { TitledPage } from '#/design/headers/TitledPage';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { Text } from '#/design/text/Text';
import { type Verbatim, verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { LoadFailureRow } from '#/features/calendar/LoadFailureRow';
import { AccessBar } from '#/features/shared/AccessBar';
import { calendarStatus, getStatus, setCalendarSettings, useStatus } from '#/features/time/calendar-status';
import { ONLY_ON_PHONES } from '#/features/time/reminders/only-on-phones';
import { trf } from '#/i18n/lookup';
import { CalendarCard } from './CalendarCard';
import { calendarGroups } from './calendar-groups';
import {
  briefAtOf,
  stepBrief,
  stepLength,
  stepWorkEnd,
  stepWorkStart,
  workEndOf,
  workStartOf,
} from './setting-steps';
import { useReminderAccess } from './useReminderAccess';

/**
 * Segmented works with strings while the setting is a number, so the value is converted both ways:
 * 6 is looked up as '6', and a press on Saturday goes back through Number('6'). A weekStart
 * outside these three finds no option and leaves nothing selected.
 */
const WEEK_STARTS = [
  { value: '0', label: 'Sunday' },
  { value: '1', label: 'Monday' },
  { value: '6', label: 'Saturday' },
] as const;

const ROLLOVERS = [
  { value: 'auto', label: 'Automatically' },
  { value: 'ask', label: 'Ask me' },
  { value: 'never', label: 'Never' },
] as const;

/**
 * Switching the brief on stores this time, and switching it off stores null. A time chosen before
 * is therefore lost: 06:30, switched off and on again, comes back as 08:00.
 */
const BRIEF_AT = '08:00';

/**
 * Takes minutes since midnight, as workStartOf and its siblings return them: 540 stands for nine
 * in the morning.
 */
const timeText = (minutes: number) => verbatim(fmtMinutes(minutes));

/**
 * The step functions share one shape, settings and a direction in and a patch out, so stepLength's
 * type can stand for them all.
 */
type StepSetting = typeof stepLength;

/** From the newest settings: presses come faster than drawings. */
const stepping = (step: StepSetting) => (by: 1 | -1) =>
  void setCalendarSettings(step(getStatus().settings, by));

/**
 * Rows and failure are judged apart. With neither, placeholders show; with a failure alone, the
 * cards and settings stay away; with rows, they show even if a failure is present too.
 */
export function CalendarSettingsScreen() {
  const { accounts, calendars } = useStatus((status) => status);
  const isKnown = calendarStatus.use(({ rows }) => rows.size > 0);
  const hasFailed = calendarStatus.use(({ failure }) => failure !== null);
  // A failed first load ends the loading state as well, or the placeholders would stay on beside
  // the failure.
  const isLoading = !isKnown && !hasFailed;
  // The "void" matters: React takes what an effect returns for its cleanup function, and a promise
  // is not one. The empty list makes this run once for each mounting.
  useEffect(() => void calendarStatus.reload(), []);
  return (
    <TitledPage
      title="Calendar"
      lead="Which calendars show, your week and hours, and reminders."
      fallback="/calendar"
      onRefresh={calendarStatus.reload}
    >
      <LoadFailureRow />
      {isLoading ? <SkeletonRows n={2} /> : null}
      {isKnown
        ? calendarGroups(accounts, calendars).map((group) => <CalendarCard key={group.key} group={group} />)
        : null}
      <Card style={styles.connect}>
        <Row
          icon="add-circle-outline"
          title="Connect Google, Outlook or iCloud"
          onPress={() => goToPlace('/connections')}
        />
      </Card>
      {isKnown ? <Settings /> : null}
      <Text aria-live="polite" style={styles.caption}>
        {isLoading ? 'Loading…' : null}
      </Text>
    </TitledPage>
  );
}

/**
 * Mounted only once the status has rows, so the controls don't offer choices before anything has
 * loaded.
 */
function Settings() {
  const { settings, accounts } = useStatus((status) => status);
  const access = useReminderAccess();
  // True when reminders are switched on, this platform can give them, and the phone still doesn't
  // allow them. ONLY_ON_PHONES doubles as a flag and as the subtitle that explains why reminders
  // don't work here. Switching reminders off makes this false, and the bar below loses its text.
  const isSilent = settings.eventReminderPush && !ONLY_ON_PHONES && !access.isAllowed;
  // Mirroring concerns Google alone, so its switch needs at least one such account. Hiding the row
  // leaves the saved setting as it is.
  const hasGoogle = accounts.some(({ provider }) => provider === 'google');
  return (
    <>
      <SectionTitle>Week and hours</SectionTitle>
      <Choice label="Week starts on">
        <Segmented
          label="Week starts on"
          options={WEEK_STARTS}
          value={WEEK_STARTS.find(({ value }) => value === String(settings.weekStart))?.value}
          onChange={(day) => void setCalendarSettings({ weekStart: Number(day) as 0 | 1 | 6 })}
        />
      </Choice>
      <Card>
        {stepRow('Work starts', timeText(workStartOf(settings)), stepWorkStart)}
        {stepRow('Work ends', timeText(workEndOf(settings)), stepWorkEnd)}
        {stepRow(
          'New event length',
          verbatim(trf('{n} min', { n: settings.defaultDurationMin })),
          stepLength,
        )}
      </Card>

      <SectionTitle>Show</SectionTitle>
      <Card>
        <SwitchRow
          icon="close-circle-outline"
          title="Declined events"
          value={settings.showDeclined}
          onValueChange={(showDeclined) => void setCalendarSettings({ showDeclined })}
        />
        <SwitchRow
          icon="sparkles-outline"
          title="Ruvo AI tasks"
          subtitle="Automations on the calendar"
          value={settings.showAiLayer}
          onValueChange={(showAiLayer) => void setCalendarSettings({ showAiLayer })}
        />
        {hasGoogle ? (
          <SwitchRow
            icon="logo-google"
            title="Also show Ruvo's tasks in Google Calendar"
            label="Mirror to Google"
            value={settings.mirrorAiToProvider}
            onValueChange={(mirrorAiToProvider) => void setCalendarSettings({ mirrorAiToProvider })}
          />
        ) : null}
      </Card>

      <SectionTitle>Reminders</SectionTitle>
      <Card>
        <SwitchRow
          icon="notifications-outline"
          title="Event reminders"
          subtitle={
            ONLY_ON_PHONES ?? 'Also scheduled on this phone for the next 48 hours, so they work offline'
          }
          value={settings.eventReminderPush}
          onValueChange={(eventReminderPush) => {
            // The choice is saved without waiting for the phone's permission. If the user then
            // refuses that, the setting stays on and isSilent brings up the bar that asks again.
            void setCalendarSettings({ eventReminderPush });
            // Only switching on asks, and only where ONLY_ON_PHONES is empty, so switching off
            // never raises a permission dialog.
            if (eventReminderPush && !ONLY_ON_PHONES) void access.ask();
          }}
        />
        <SwitchRow
          icon="sunny-outline"
          title="Morning brief"
          subtitle={settings.morningBriefAt ? timeText(briefAtOf(settings)) : 'Off'}
          value={settings.morningBriefAt !== null}
          onValueChange={(isOn) => void setCalendarSettings({ morningBriefAt: isOn ? BRIEF_AT : null })}
        />
        {settings.morningBriefAt ? (
          // In one row with the switch there isn't room for both on every phone.
          <Row
            icon="time-outline"
            title="Time"
            pill={
              <Stepper
                label="Morning brief"
                valueText={timeText(briefAtOf(settings))}
                onStep={stepping(stepBrief)}
              />
            }
          />
        ) : null}
      </Card>

      <View style={isSilent && styles.access}>
        <AccessBar
          text={isSilent ? 'Notifications are off for Ruvo AI' : null}
          onAsk={() => void access.askAgain()}
        />
      </View>

      <SectionTitle>Todos</SectionTitle>
      <Choice label="Unfinished todos move to today">
        <Segmented
          label="Unfinished todos move to today"
          options={ROLLOVERS}
          value={settings.todoRollover}
          onChange={(todoRollover) => void setCalendarSettings({ todoRollover })}
        />
      </Choice>
    </>
  );
}

/**
 * Called as a plain function, not used as a component. The title also names the stepper, so that
 * its buttons can be told apart from those of the other rows. The value shown and the step must
 * concern the same setting, as nothing here checks that they do.
 */
const stepRow = (title: string, valueText: Verbatim, step: StepSetting) => (
  <Row title={title} pill={<Stepper label={title} valueText={valueText} onStep={stepping(step)} />} />
);

/**
 * The visible label is hidden from screen readers because the control inside carries the same
 * words; otherwise they would be read twice. Callers therefore have to give the control its own
 * label.
 */
const Choice = ({ label, children }: PropsWithChildren<{ label: string }>) => (
  <View style={styles.choice}>
    <Text aria-hidden style={styles.label}>
      {label}
    </Text>
    {children}
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    connect: { marginTop: space(3) },
    access: { marginTop: space(3) },
    choice: { gap: space(2), marginBottom: space(3) },
    label: { ...type.small, paddingHorizontal: space(4) },
    caption: { ...type.caption, textAlign: 'center', marginTop: space(4) },
  }),
);
