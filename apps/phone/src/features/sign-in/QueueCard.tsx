/*
 * Puts a place in the queue on a card. queueLine turns the queue into two ready texts, a position
 * and an eta, and verbatim hands them on as they are, while the fixed sentence about a
 * notification follows only if the caller promised one.
 */
import type { Instance } from '@ruvo/client/account/account-types';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { Card } from '#/design/surfaces/Card';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { queueLine } from '#/state/account/instance-texts';

interface QueueCardProps {
  /**
   * Never null here, so the caller has to check that the instance is queued before it renders the
   * card.
   */
  queue: NonNullable<Instance['queue']>;
  noticePromised: boolean;
}

/** How long the line is, and how long it may take. */
export function QueueCard({ queue, noticePromised }: QueueCardProps) {
  const { position, eta } = queueLine(queue);
  return (
    <Card>
      <Live style={styles.content}>
        <View style={styles.line}>
          <Icon name="people-outline" size={20} color={colors.textDim} />
          <View style={styles.words}>
            <Text style={styles.position}>{verbatim(position)}</Text>
            <Text style={styles.eta}>{verbatim(eta)}</Text>
          </View>
        </View>
        {noticePromised ? (
          <Text style={type.small}>We'll send you a notification when it's ready.</Text>
        ) : null}
      </Live>
    </Card>
  );
}

/**
 * The position grows and so pushes the eta to the far end; with too little room the eta wraps
 * below it. Tabular digits share one width, so the text doesn't shift as the time changes.
 */
const styles = themed(() =>
  StyleSheet.create({
    content: { gap: space(2) },
    line: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    words: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: space(2) },
    position: { ...type.body, fontWeight: weight.medium, flexGrow: 1 },
    eta: { ...type.body, color: colors.textDim, fontVariant: ['tabular-nums'] },
  }),
);
