import type { Instance } from '@ruvo/client/account-types';
import { StyleSheet, View } from 'react-native';
import { Card } from '#/design/Card';
import { Icon } from '#/design/Icon';
import { Text } from '#/design/Text';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { verbatim } from '#/design/verbatim';
import { queueLine } from '#/state/instance-texts';

interface QueueCardProps {
  queue: NonNullable<Instance['queue']>;
  noticePromised: boolean;
}

/** How long the line is, and how long it may take. */
export function QueueCard({ queue, noticePromised }: QueueCardProps) {
  const { position, eta } = queueLine(queue);
  return (
    <Card>
      <View aria-live="polite" style={styles.content}>
        <View style={styles.line}>
          <Icon name="people-outline" size={20} color={colors.textDim} />
          <Text style={styles.position}>{verbatim(position)}</Text>
          <Text style={styles.eta}>{verbatim(eta)}</Text>
        </View>
        {noticePromised ? (
          <Text style={type.small}>We'll send you a notification when it's ready.</Text>
        ) : null}
      </View>
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    content: { gap: space(2) },
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(2) },
    position: { ...type.body, fontWeight: weight.medium, flexGrow: 1 },
    eta: { ...type.body, color: colors.textDim, fontVariant: ['tabular-nums'] },
  }),
);
