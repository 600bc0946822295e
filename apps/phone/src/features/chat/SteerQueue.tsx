// What was written for a run that goes on, above the composer: what becomes of it, and what can be done about it.

import { STEER_TEXT_MAX, type SteerItem, type SteerState } from '@ruvo/client/transcript/steering';
import { DONE_WITH_PAGE } from '@ruvo/protocol/computers/done-with-page';
import { Platform, StyleSheet, View } from 'react-native';
import Animated, { FadeOut } from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { TextInput } from '#/design/fields/TextInput';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Dot } from '#/design/status/Dot';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useSeen } from '#/features/approvals/useSeen';
import { tr, trf } from '#/i18n/lookup';
import { outbox } from '#/state/outbox/outbox';

/**
 * All but the last are states an item has itself. The last is chosen in SteerRow, from the item's
 * unsure mark.
 */
const STATES: Record<SteerState | 'unsure', string> = {
  queued: 'Will send when Ruvo is done',
  sending: 'Sending to Ruvo now…',
  delivered: 'Ruvo will read this at its next step',
  interrupting: 'Moving the current step to the background to send this…',
  held: 'Not sent. You stopped Ruvo.',
  unsure: 'Ruvo may have this already',
};

/**
 * A browser measures what is to fade out, before the conversation has the message that leaves here. For that moment the chat
 * would be shorter than where it is scrolled to, and no longer follow its end.
 */
const LEAVING = Platform.OS === 'web' ? undefined : motion(FadeOut.duration(DURATION.fast));

/**
 * Both kinds of row take the same set, already wrapped by SteerQueue, so that no press goes past
 * the check there.
 */
interface SteerActions {
  onEdit: (id: string) => void;
  onSave: (id: string, text: string) => void;
  onCancelEdit: () => void;
  onRemove: (id: string) => void;
  onSendNow: (id: string) => void;
}

interface SteerQueueProps extends SteerActions {
  items: SteerItem[];
  streaming: boolean;
  /**
   * The id of the item whose text is being changed. With null no id matches, and all are drawn as
   * plain rows.
   */
  editing: string | null;
}

/**
 * Each action goes through press, which is tied to what the list shows at the moment. The owner's
 * handlers are never given to a row directly.
 */
export function SteerQueue({ items, streaming, editing, ...given }: SteerQueueProps) {
  // Describes what decides a row's buttons: which item it is, its state and whether it goes next.
  // The text is left out, so typing in an edit field doesn't count as a change of the list.
  const rows = items.map(({ id, state, now }) => `${id} ${state} ${now}`);
  // With item a queued and being edited, the key reads "a,a queued false" when now is false. Once
  // a is sending, or another row joins, it is a different one. The hook stands before the return
  // for an empty list, because hooks must run in the same order with every render.
  const press = useSeen([editing, ...rows].join());
  if (items.length === 0) return null;
  const actions: SteerActions = {
    onEdit: (id) => press(() => given.onEdit(id)),
    onSave: (id, text) => press(() => given.onSave(id, text)),
    onCancelEdit: () => press(given.onCancelEdit),
    onRemove: (id) => press(() => given.onRemove(id)),
    onSendNow: (id) => press(() => given.onSendNow(id)),
  };
  return (
    <ScrollView
      role="list"
      aria-label={tr('Messages for Ruvo')}
      style={styles.queue}
      contentContainerStyle={styles.items}
    >
      {items.map((item) => (
        <Animated.View key={item.id} role="listitem" entering={fade(DURATION.base)} exiting={LEAVING}>
          {item.id === editing ? (
            <EditRow item={item} {...actions} />
          ) : (
            <SteerRow item={item} streaming={streaming} {...actions} />
          )}
        </Animated.View>
      ))}
    </ScrollView>
  );
}

interface SteerRowProps extends SteerActions {
  item: SteerItem;
  streaming: boolean;
}

/**
 * A queued item can be edited and removed, and also sent at once while a run goes on. A held one
 * can be sent or discarded. In the other states it has left the user's hands, and the row only
 * tells what is happening.
 */
function SteerRow({ item, streaming, onEdit, onRemove, onSendNow }: SteerRowProps) {
  const { id, now } = item;
  // What only this phone would forget can't be taken back, nor written anew.
  const state = streaming && item.unsure ? 'unsure' : item.state;
  // The one message that the app words itself is translated for display; what a person wrote is
  // shown as it is.
  const text = item.text === DONE_WITH_PAGE ? tr(DONE_WITH_PAGE) : item.text;
  // Reads the derived state, not the item's own: a queued item that is unsure during a run loses
  // its edit, remove and send buttons. Once the run is over, its own state counts again.
  const isQueued = state === 'queued';
  // A text of exactly STEER_TEXT_MAX still fits. The limit matters only during a run; such an item
  // keeps its place, can be shortened or removed, and just isn't offered for sending now.
  const isTooLong = isQueued && streaming && text.length > STEER_TEXT_MAX;
  // An item marked as next says "Sends next" further down, whatever is chosen here.
  const says = isTooLong ? 'Too long to send now. Will send when Ruvo is done' : STATES[state];
  return (
    <View style={styles.row}>
      <Dot size={6} tone={isQueued && !now ? 'off' : 'accent'} />
      <View style={{ flex: 1 }}>
        <Text numberOfLines={1} style={type.ui}>
          {verbatim(text)}
        </Text>
        <Text aria-live="polite" style={type.caption}>
          {isQueued && now ? 'Sends next' : says}
        </Text>
      </View>
      {(isQueued && streaming && !now && !isTooLong) || state === 'held' ? (
        <Button
          kind="secondary"
          size="sm"
          title="Send now"
          hint={isQueued ? 'Ruvo stops after the step it is on and answers this first' : undefined}
          onPress={() => onSendNow(id)}
        />
      ) : null}
      {state === 'held' ? (
        <Button kind="ghost" size="sm" title="Discard" onPress={() => onRemove(id)} />
      ) : null}
      {isQueued ? (
        <View style={styles.icons}>
          <IconButton
            glyph="pen"
            size={height.chip}
            label={verbatim(trf('Edit: {text}', { text }))}
            onPress={() => onEdit(id)}
          />
          <IconButton
            glyph="x"
            size={height.chip}
            label={verbatim(trf('Remove: {text}', { text }))}
            onPress={() => onRemove(id)}
          />
        </View>
      ) : null}
    </View>
  );
}

/**
 * Holds no draft of its own: every keystroke goes to the outbox and comes back with the item, so
 * the field shows only what is kept there. Save hands over the text as typed; trimming serves only
 * to find out whether it is blank.
 */
function EditRow({ item, onSave, onCancelEdit }: SteerActions & { item: SteerItem }) {
  // The item's own text stands in only while no edit exists. A field that has been emptied holds
  // an empty string, which stays empty and doesn't bring the old text back.
  const { edit: text = item.text } = item;
  return (
    <View style={styles.edit}>
      <TextInput
        // Other screens may show it, too.
        autoFocus={useScreenFocused()}
        multiline
        aria-label="Edit queued message"
        value={text}
        onChangeText={(next) => void outbox.keepEdit(item, next)}
        style={styles.input}
      />
      <View style={styles.buttons}>
        <Button kind="ghost" size="sm" title="Cancel" onPress={onCancelEdit} />
        <Button
          size="sm"
          title="Save"
          lack={text.trim() === '' ? 'Write something first.' : null}
          onPress={() => onSave(item.id, text)}
        />
      </View>
    </View>
  );
}

/**
 * The queue's limit counts every row at its least height plus the gap. Rows that grow, as with
 * larger text, leave fewer in sight, and the rest is reached by scrolling.
 */
const styles = themed(() =>
  StyleSheet.create({
    /** Half a row shows that there are more, and the conversation keeps its room. */
    queue: { flexGrow: 0, maxHeight: 3.5 * (height.lg + space(1)) },
    items: { gap: space(1) },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: height.lg,
      paddingStart: space(2),
    },
    icons: { flexDirection: 'row' },
    edit: { gap: space(2), padding: space(3), borderRadius: radius.md, backgroundColor: colors.hover },
    input: { maxHeight: 100, fontSize: size.input, color: colors.text },
    buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: space(2) },
  }),
);
