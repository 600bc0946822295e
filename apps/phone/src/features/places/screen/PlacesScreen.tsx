/*
 * Lays out the settings for place reminders and leave-time alerts. What it shows comes from the
 * places store through `usePlaces`, so a change made by a switch, a planning or a sign-out appears
 * without being passed along. The switches hand over to `place-switches`, and under a switch that
 * is on `Lacks` asks what still keeps it from working. The spare minutes are saved first, and then
 * the nudges are planned again, which updates the count shown below them.
 */
import { BUFFER_CHOICES } from '@ruvo/client/places/place-reminders';
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Segmented } from '#/design/fields/Segmented';
import { TitledPage } from '#/design/headers/TitledPage';
import { Stagger } from '#/design/motion/Stagger';
import { styles as kit } from '#/design/styles';
import { Card } from '#/design/surfaces/Card';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { planNudges } from '#/features/places/leave-nudges';
import { savePrefs } from '#/features/places/place-prefs';
import { loadPlaces, usePlaces } from '#/features/places/places-store';
import { AccessBar } from '#/features/shared/AccessBar';
import { usePhoneSays } from '#/features/shared/usePhoneSays';
import { tr, trf, trn } from '#/i18n/lookup';
import { AddReminder } from './AddReminder';
import { nudgeLacks, reminderLacks, switchNudges, switchReminders } from './place-switches';
import { reminderRow } from './reminder-row';

/**
 * A promise to the phone's owner. Whoever changes how the position is read, kept or sent must
 * check that these words still hold.
 */
const LOCATION_RATIONALE =
  'Reminders and alerts use your location only while the app is open, and only on this phone, to check your saved places and to estimate how long it takes to reach your next event. They never send it to Ruvo AI servers, and keep no trail.';
/**
 * Shown whether the switch is on or off, so the limit is known before anybody turns it on.
 */
const BACKGROUND_NOTE =
  'Ruvo AI checks your places when you open the app. Reminders will not fire while Ruvo AI is closed: that needs "Always" location access, which Ruvo AI does not ask for.';
/**
 * Nudges are reckoned from where the phone is when they are planned, so they grow stale as it
 * moves. Each return of the app to the front plans them anew.
 */
const NUDGE_NOTE =
  'Leave-time alerts are scheduled when you open Ruvo AI, using an estimate from straight-line distance (no live traffic). Open Ruvo AI again to refresh them.';

/** What the phone reminds of where it is, and when it is time to leave. */
export function PlacesScreen() {
  // Before storage has been read these are the defaults, so the switches may change shortly after
  // the screen opens.
  const { placeReminders, leaveNudges } = usePlaces((state) => state.prefs);
  const reminders = usePlaces((state) => state.reminders);
  // The result isn't needed, because the store hears of the loaded values by itself. `void` keeps
  // the promise from React, which expects an effect to return a cleanup function or nothing.
  useEffect(() => void loadPlaces(), []);
  return (
    <TitledPage title="Places and timing">
      <Text style={type.small}>{LOCATION_RATIONALE}</Text>

      <SectionTitle>Place reminders</SectionTitle>
      <Card>
        <SwitchRow
          icon="location-outline"
          title="Remind me at places"
          subtitle="When you open Ruvo AI near a saved place, it shows your reminder."
          value={placeReminders}
          onValueChange={(on) => void switchReminders(on)}
        />
      </Card>
      {placeReminders ? <Lacks ask={reminderLacks} turnOn={switchReminders} /> : null}
      <Text style={styles.note}>{BACKGROUND_NOTE}</Text>
      {placeReminders ? (
        <>
          <SectionTitle>Add a reminder</SectionTitle>
          <AddReminder />
          <Text style={styles.note}>Stand at the place when you save it. The spot stays on this phone.</Text>
          {reminders.length > 0 ? <Card style={styles.list}>{reminders.map(reminderRow)}</Card> : null}
        </>
      ) : null}

      <SectionTitle>Time to leave</SectionTitle>
      <Card>
        <SwitchRow
          icon="walk-outline"
          title="Leave-time alerts"
          subtitle="For calendar events with an address, Ruvo AI notifies you when it is time to go."
          value={leaveNudges}
          onValueChange={(on) => void switchNudges(on)}
        />
      </Card>
      <Text style={styles.note}>{NUDGE_NOTE}</Text>
      {leaveNudges ? <Buffer /> : null}
      <Text style={styles.note}>
        Both are off until you turn them on, and nothing here is sent to Ruvo AI servers.
      </Text>
    </TitledPage>
  );
}

interface LacksProps {
  /**
   * Gives one text for each thing that is missing, not yet translated, and an empty list when all
   * is there.
   */
  ask: () => Promise<string[]>;
  /**
   * The same function the switch calls. Here it is called with `true` although the switch is on
   * already, to go through turning it on again.
   */
  turnOn: (on: boolean) => Promise<void>;
  /** What stands here when nothing is missing. */
  children?: ReactNode;
}

/** What keeps a switch that is on from doing anything. */
function Lacks({ ask, turnOn, children }: LacksProps) {
  // `null` and an empty list differ: with `null` neither a text nor the children show, while an
  // empty list lets the children through. `look` asks again after `turnOn`, so the bar goes away
  // once nothing is missing.
  const { said: lacks, look } = usePhoneSays(ask, null);
  // Each lack is translated by itself and gets its own line, so two of them make a text of two
  // lines.
  const text = lacks?.length ? verbatim(lacks.map((lack) => tr(lack)).join('\n')) : null;
  return (
    <>
      <View style={text ? styles.lacks : null}>
        <AccessBar text={text} onAsk={() => void turnOn(true).then(look)} />
      </View>
      {lacks && !text ? children : null}
    </>
  );
}

/** How much time to spare, and what came of it. */
function Buffer() {
  // `Segmented` deals in strings, so the minutes are turned into text for it and back into a
  // number when one is chosen. `savePrefs` plans nothing while the alerts are on, which is why
  // `planNudges` follows it. Without that step the notices would keep the old spare time.
  const bufferMin = usePlaces((state) => state.prefs.bufferMin);
  // Set at the end of a planning, so the line below follows a new choice of minutes only when that
  // planning is done.
  const count = usePlaces((state) => state.nudgeCount);
  return (
    <Stagger style={styles.buffer}>
      <Card>
        <Text aria-hidden style={kit.label}>
          Extra minutes to spare
        </Text>
        <Segmented
          label="Extra minutes to spare"
          value={String(bufferMin)}
          options={BUFFER_CHOICES.map((n) => ({ value: String(n), label: verbatim(trf('{n} min', { n })) }))}
          onChange={(buffer) =>
            void savePrefs({ bufferMin: Number(buffer) })
              .then(planNudges)
              .catch(() => {})
          }
        />
      </Card>
      <Lacks ask={nudgeLacks} turnOn={switchNudges}>
        <Text style={styles.note}>
          {count > 0
            ? verbatim(
                trn(
                  count,
                  'one:{n} alert planned for the next 24 hours.|other:{n} alerts planned for the next 24 hours.',
                ),
              )
            : 'No upcoming events with an address in the next 24 hours.'}
        </Text>
      </Lacks>
    </Stagger>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    note: { ...type.small, marginTop: space(3), paddingHorizontal: space(4) },
    lacks: { marginTop: space(3) },
    list: { marginTop: space(4) },
    buffer: { marginTop: space(5) },
  }),
);
