/*
 * Shows the settings for what notifies the user and when: push on this phone, quiet hours, texts
 * on the lock screen, and a link to the places screen. Quiet hours are read from quietPrefs but
 * changed through setQuiet, while the lock screen setting is read and patched through the notify
 * preferences. Both of these ways of writing come from the single useNotifyPrefs call, whose whole
 * result is also handed to PushCard.
 */
import { fmtMinutes } from '@ruvo/client/time/time-of-day';
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import { Stepper } from '#/design/fields/Stepper';
import { TitledPage } from '#/design/headers/TitledPage';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { quietPrefs, stepMinutes } from '#/features/notices/quiet/quiet-hours';
import { PushCard } from './PushCard';
import { useNotifyPrefs } from './useNotifyPrefs';

/**
 * Minutes for one press of a stepper. The step is multiplied by it, so a step of -1 asks
 * stepMinutes to go back by 30.
 */
const STEP_MIN = 30;

/** What reaches the user, and when. */
export function NotificationsSection() {
  // Called once here and spread into PushCard, so the card and this screen share the same
  // preferences and saving state.
  const notify = useNotifyPrefs();
  const { prefs, isSaving, patch, isQuietNewer, setQuiet } = notify;
  // Start and end are minutes, worded by fmtMinutes. Their rows are shown only while quiet hours
  // are on.
  const { enabled, startMin, endMin } = quietPrefs.use();
  // Each quiet hours control sends only the field it changes. The lock screen switch reads as on
  // and stays disabled until the preferences have loaded, so an unknown state never looks like
  // shown texts, and it is also disabled during a save. Its value is turned round on the way out:
  // on is sent as previews 'hide', off as 'show', with the scope 'global' because it holds for
  // every device.
  return (
    <TitledPage title="Notifications" lead="What reaches you, and when.">
      <SectionTitle>On this phone</SectionTitle>
      <PushCard {...notify} />
      <SectionTitle>Quiet hours</SectionTitle>
      <Card>
        <SwitchRow
          icon="moon-outline"
          title="Hold non-urgent nudges"
          subtitle="Reminders and digests wait until quiet hours end. Approvals, payments and security alerts always come through."
          label="Quiet hours"
          value={enabled}
          onValueChange={(on) => setQuiet({ enabled: on })}
        />
        {enabled ? (
          <Row
            title="From"
            pill={
              <Stepper
                label="Quiet hours start"
                valueText={verbatim(fmtMinutes(startMin))}
                onStep={(step) => setQuiet({ startMin: stepMinutes(startMin, step * STEP_MIN) })}
              />
            }
          />
        ) : null}
        {enabled ? (
          <Row
            title="Until"
            pill={
              <Stepper
                label="Quiet hours end"
                valueText={verbatim(fmtMinutes(endMin))}
                onStep={(step) => setQuiet({ endMin: stepMinutes(endMin, step * STEP_MIN) })}
              />
            }
          />
        ) : null}
      </Card>
      <Live>
        {isQuietNewer ? (
          <Text style={styles.newer}>This was changed elsewhere. Look at it again.</Text>
        ) : null}
      </Live>
      <SectionTitle>Lock screen</SectionTitle>
      <Card>
        <SwitchRow
          icon="lock-closed-outline"
          title="Hide message text on the lock screen"
          subtitle="Notices say what happened, not what was written. On every device."
          value={prefs?.hidesTexts ?? true}
          disabled={isSaving || !prefs}
          onValueChange={(hides) => void patch({ scope: 'global', previews: hides ? 'hide' : 'show' })}
        />
      </Card>
      <SectionTitle>Places</SectionTitle>
      <Card>
        <Row
          icon="location-outline"
          title="Place reminders and leave alerts"
          subtitle="Off by default. Works on this phone only, while Ruvo is open."
          onPress={() => router.navigate('/places')}
        />
      </Card>
    </TitledPage>
  );
}

/**
 * Passed as a function, so that the colour is read when themed calls it and not as a fixed value
 * in the argument.
 */
const styles = themed(() =>
  StyleSheet.create({
    newer: { ...type.small, color: colors.warnText, marginTop: space(3), paddingHorizontal: space(4) },
  }),
);
