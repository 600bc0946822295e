/*
 * Offers a button that shares a rough position with the chat, and tells how that went. The
 * progress is kept by the card's place, not in this component: shareLocation writes it and
 * useSharing reads it back, so it outlasts unmounting and is the same wherever the card stands.
 * After a failure the button remains for another try; once shared, a confirmation replaces it.
 */
import type { LocationPurpose } from '@ruvo/client/results/card-kind';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { colors, space, type } from '#/design/theme';
import { CardPlace } from '#/features/thread/results/card-place';
import { stepSlots } from '#/features/thread/steps/step-slots';
import { shareLocation, useSharing } from './share-location';

interface UseLocationProps {
  purpose: LocationPurpose;
  kind?: 'primary' | 'secondary';
}

/**
 * Idle, locating and sent have no note. The one for offline goes by itself, as useSharing turns
 * offline into idle when the connection is back.
 */
const NOTES: Partial<Record<ReturnType<typeof useSharing>, string>> = {
  denied: 'Location is off for Ruvo. Type your city instead.',
  unavailable: "This device can't share its location. Type your city instead.",
  offline: "You're offline. Reconnect and try again.",
};

/** Shares where the device is, for those who press it. */
export function UseLocation({ purpose, kind = 'primary' }: UseLocationProps) {
  // Must be read inside a PlacedCard. Outside, all such buttons would share the context's default
  // place, and with it one progress.
  const place = use(CardPlace);
  // Without send, a press ends in the note for unavailable and the device is not asked.
  const { send, streaming } = stepSlots.useChatLine();
  const sharing = useSharing(place);
  const note = NOTES[sharing];
  // Live is rendered in every state, even with nothing in it, because screen readers announce
  // changes within a region that is already there.
  return (
    <View style={styles.share}>
      <Live style={!note && sharing !== 'sent' && styles.absent}>
        {note ? <Text style={type.small}>{note}</Text> : null}
        {sharing === 'sent' ? (
          <View style={styles.sent}>
            <Icon name="checkmark-circle" size={18} color={colors.success} />
            <Text style={type.ui}>Location shared</Text>
          </View>
        ) : null}
      </Live>
      {sharing === 'sent' ? null : (
        <Button
          kind={kind}
          size="md"
          icon="locate-outline"
          title="Use my location"
          accessibilityLabel={sharing === 'locating' ? 'Finding you…' : undefined}
          busy={sharing === 'locating'}
          disabled={streaming}
          onPress={() => void shareLocation(place, purpose, send)}
          style={styles.button}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  share: { gap: space(2) },
  /** A region for news has no room of its own until there are some. */
  absent: { position: 'absolute' },
  sent: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
  button: { alignSelf: 'flex-start' },
});
