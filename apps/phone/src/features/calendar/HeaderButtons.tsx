/*
 * Gives the header its three buttons: one to the automations, marked with a dot when some need
 * attention, one to the chat with a first line about the calendar, and one for a new event.
 */
import { needsAttention } from '@ruvo/client/time/automation-views';
import { type Href, router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Dot } from '#/design/status/Dot';
import { verbatim } from '#/design/text/verbatim';
import { askPath } from '#/features/chat/ask-links';
import { automations } from '#/features/time/automations';
import { tr, trn } from '#/i18n/lookup';

export function HeaderButtons({ onAdd }: { onAdd: () => void }) {
  // Counting inside the selector yields a plain number, which compares equal when nothing relevant
  // changed; a filtered array would be a new one each time.
  const needing = automations.use(({ rows }) => [...rows.values()].filter(needsAttention).length);
  // The dot carries no number, so the count is in the label alone: 2 gives "Automations, 2 need
  // you", and 0 gives the plain label and no dot.
  return (
    <>
      <View>
        <IconButton
          icon="flash-outline"
          label={
            needing
              ? verbatim(trn(needing, 'one:Automations, {n} needs you|other:Automations, {n} need you'))
              : 'Automations'
          }
          onPress={() => router.navigate('/automations' as Href)}
        />
        {needing ? (
          <View style={styles.dot}>
            <Dot tone="accent" />
          </View>
        ) : null}
      </View>
      <IconButton
        icon="sparkles-outline"
        label="Ask Ruvo about your calendar"
        onPress={() => router.navigate(askPath(tr('About my calendar:')))}
      />
      <IconButton icon="add" label="New event" iconSize={24} onPress={onAdd} />
    </>
  );
}

const styles = StyleSheet.create({
  dot: { position: 'absolute', top: 4, end: 4, pointerEvents: 'none' },
});
