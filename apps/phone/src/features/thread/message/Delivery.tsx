/*
 * Shows the delivery state of a turn, with the links that fit it, and nothing visible once the
 * turn has no such state. The state picks an icon and a text from one table, and decides which
 * links stand beside them. Each link hands the turn's id back to the caller, who does the work. An
 * error is told in one of two places: below the row after a failure, otherwise instead of the
 * state's own text.
 */
import type { Turn } from '@ruvo/client/transcript/turns';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon, type IconName } from '#/design/icons/Icon';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { textOf, verbatim, type Words } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { modeName } from '#/features/approvals/mode-words';
import { trf } from '#/i18n/lookup';

interface DeliveryProps {
  t: Turn;
  onRetry?: (messageId: string) => void;
  /**
   * Both Delete, after a failure, and Cancel, while a message is queued or blocked, end here.
   */
  onDiscard?: (messageId: string) => void;
  /**
   * Without it a failed message has no Edit link.
   */
  onEdit?: (messageId: string) => void;
}

type Delivered = NonNullable<Turn['delivery']>;

/**
 * Typed by state, so a new one doesn't compile until it has its icon and text here.
 */
const LOOKS: Record<Delivered, { icon: IconName; text: string }> = {
  failed: { icon: 'alert-circle-outline', text: 'Not sent' },
  sending: { icon: 'arrow-up-circle-outline', text: 'Sending…' },
  queued: { icon: 'time-outline', text: 'Waiting for signal · will send automatically' },
  blocked: { icon: 'time-outline', text: "Waiting on an earlier message that wasn't sent" },
};

/** How far a message has come that the server doesn't have yet, and what can be done about it. */
export function Delivery({ t, onRetry, onDiscard, onEdit }: DeliveryProps) {
  // The row is there even without a delivery state, so its live text stays mounted. Absolute
  // position then keeps it from taking up room.
  const { id, delivery, error, offeredMode } = t;
  const failed = delivery === 'failed';
  // Takes the place of both the title and the spoken label of the retry link; pressing it still
  // calls onRetry with the id alone.
  const offer = offeredMode && verbatim(trf('Send with {mode}', { mode: textOf(modeName(offeredMode)) }));
  return (
    <>
      <View style={delivery ? styles.row : { position: 'absolute' }}>
        <Live style={styles.state}>{delivery ? <State state={delivery} error={error} /> : null}</Live>
        {failed || (delivery === 'queued' && error) ? (
          <Link title={offer ?? 'Retry'} label={offer ?? 'Retry sending'} onPress={() => onRetry?.(id)} />
        ) : null}
        {failed && onEdit ? <Link title="Edit" label="Edit this message" onPress={() => onEdit(id)} /> : null}
        {failed ? (
          <Link danger title="Delete" label="Delete this message" onPress={() => onDiscard?.(id)} />
        ) : null}
        {delivery === 'queued' || delivery === 'blocked' ? (
          <Link title="Cancel" label="Cancel this message" onPress={() => onDiscard?.(id)} />
        ) : null}
      </View>
      {failed && error ? <Text style={styles.reason}>{error}</Text> : null}
    </>
  );
}

function State({ state, error }: { state: Delivered; error?: string }) {
  // A queued message with an error shows that error instead of the text about the signal. A failed
  // one keeps 'Not sent', and its error stands below the row.
  const { icon, text } = LOOKS[state];
  const failed = state === 'failed';
  return (
    <>
      <Icon name={icon} size={failed ? 14 : 13} color={failed ? colors.danger : colors.textFaint} />
      <Text style={[styles.text, failed && { color: colors.dangerText }]}>
        {/* What holds a message back besides the signal is told in its place. */}
        {(!failed && error) || text}
      </Text>
    </>
  );
}

interface LinkProps {
  title: Words;
  label: Words;
  danger?: boolean;
  onPress: () => void;
}

/**
 * The text is small, so the area that takes a press reaches 14 points above and below it and 8 to
 * each side.
 */
const Link = ({ title, label, danger = false, onPress }: LinkProps) => (
  <Press
    accessibilityLabel={label}
    hitSlop={{ top: 14, bottom: 14, left: 8, right: 8 }}
    onPress={onPress}
    style={styles.link}
  >
    <Text style={[styles.linkText, danger && { color: colors.dangerText }]}>{title}</Text>
  </Press>
);

/**
 * Links that don't fit wrap onto another line, and a long state text shrinks instead of pushing
 * them out.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'flex-end',
      minHeight: 20,
    },
    state: { flexDirection: 'row', alignItems: 'center', gap: space(1), flexShrink: 1 },
    text: { ...type.caption, flexShrink: 1 },
    // As wide as a message.
    reason: { ...type.caption, maxWidth: '86%' },
    link: { minWidth: 28, alignItems: 'center', marginStart: space(3) },
    linkText: { ...type.tiny, fontWeight: weight.semibold, color: colors.accentStrong },
  }),
);
