/*
 * Shows the health of one store's connection as a card, with a fresh check, a foldable list of
 * permission areas and, where needed, a way to reconnect. Everything judged about the store comes
 * from healthView, worked out again at each render from the store record and the current server
 * time. The card itself keeps just the running check, its error text and whether the list is open;
 * reconnecting is left to the parent.
 */
import { type HealthView, healthView } from '@ruvo/client/stores/store-views';
import type { ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { Press } from '#/design/buttons/Press';
import { Glyph } from '#/design/icons/Glyph';
import { Icon } from '#/design/icons/Icon';
import { fade } from '#/design/motion/entrances';
import { Dot } from '#/design/status/Dot';
import { Pill } from '#/design/status/Pill';
import { ErrorText } from '#/design/text/ErrorText';
import { Live } from '#/design/text/Live';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { useServerNow } from '#/features/shared/useServerNow';
import { checkStore } from '#/features/stores/store-actions';
import { joined } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { useDoing } from '#/state/useDoing';

interface HealthCardProps {
  store: ShopifyStore;
  /**
   * Reached through a button that is there only while healthView asks for a reconnect.
   */
  onReconnect: () => void;
}

/** Whether Ruvo gets into a store, and what it may do there. */
export function HealthCard({ store, onReconnect }: HealthCardProps) {
  const now = useServerNow(30_000);
  // One action is known here, so any value of doing other than null means that a check is running;
  // the button then shows as busy.
  const { doing, error, run } = useDoing<'check'>();
  const [isOpen, setOpen] = useState(false);
  // The card sets no status of its own: a changed store record or a later now is enough to change
  // the label, tone and detail.
  const { tone, label, detail, checked, reconnect, domains, unknownScopes } = healthView(store, now, say);
  // Feeds the folded title: with five areas of which three are ok, it reads "Permissions (3 of 5
  // areas)".
  const allowed = domains.filter(({ ok }) => ok).length;
  // The promise is discarded because the outcome comes back through doing and error. The last
  // argument is the wording for a failed check, shown under the detail text.
  const check = () => void run('check', (tell) => checkStore(store, tell), "Couldn't check the connection.");
  return (
    <Card style={styles.card}>
      <CardHead
        icon="pulse-outline"
        title="Connection"
        subtitle={verbatim(joined(checked, store.plan, store.currency))}
        right={
          <Live style={styles.status}>
            <Pill label={label} tone={tone} lines={2} />
          </Live>
        }
      />
      <Text style={type.small}>{verbatim(detail)}</Text>
      <ErrorText>{error}</ErrorText>
      <View style={styles.areas}>
        <Press expanded={isOpen} onPress={() => setOpen(!isOpen)} style={styles.toggle}>
          <Text style={[type.ui, styles.grow]}>
            {isOpen
              ? 'Hide permissions'
              : verbatim(trf('Permissions ({allowed} of {total} areas)', { allowed, total: domains.length }))}
          </Text>
          <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={16} color={colors.textDim} />
        </Press>
        {isOpen ? (
          <Animated.View entering={fade()} style={styles.list}>
            {unknownScopes ? <Text style={type.small}>Permissions unknown until the next check.</Text> : null}
            {domains.map((area) => (
              <Area key={area.id} {...area} />
            ))}
          </Animated.View>
        ) : null}
      </View>
      <View style={styles.buttons}>
        <Button kind="secondary" size="sm" title="Check now" busy={doing !== null} onPress={check} />
        {reconnect ? <Button size="sm" title="Reconnect" onPress={onReconnect} /> : null}
      </View>
    </Card>
  );
}

/**
 * One permission area. The row is given a single spoken text, the label followed by its state, so
 * that the mark and the two texts need not be made out one by one. The state is also written out,
 * so it never hangs on colour or icon alone.
 */
const Area = ({ label, ok }: HealthView['domains'][number]) => (
  <View {...spokenAs(speak(label, ok ? 'Allowed' : 'Not allowed'))} style={styles.area}>
    <View style={styles.mark}>
      {ok ? <Glyph name="check" size={16} color={colors.successText} /> : <Dot tone="warn" />}
    </View>
    <Text style={[type.small, styles.grow, { color: colors.text }]}>{verbatim(tr(label))}</Text>
    <Text style={[type.small, !ok && { color: colors.warnText }]}>{ok ? 'Allowed' : 'Not allowed'}</Text>
  </View>
);

/**
 * The mark column has a fixed width, which keeps the labels in line whether a row starts with the
 * check glyph or the smaller dot.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3) },
    status: { maxWidth: '100%' },
    areas: {
      borderTopWidth: StyleSheet.hairlineWidth,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
    },
    toggle: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: height.lg,
      paddingVertical: space(2),
    },
    grow: { flex: 1 },
    list: { gap: space(2), paddingBottom: space(3) },
    area: { flexDirection: 'row', alignItems: 'center', gap: space(2), minHeight: 24 },
    mark: { width: 16, alignItems: 'center' },
    buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space(2) },
  }),
);
