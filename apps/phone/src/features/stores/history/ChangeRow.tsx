/*
 * Draws one recorded change as a card: its title, who made it and when, its status, and below that
 * the means to restore it. The wording and the verdict on restoring come from changeView, and
 * Restore handles the steps from there. The parent's onHold is passed straight through, so the
 * list learns when this row must not move.
 */
import { changeView } from '@ruvo/client/stores/store-changes';
import type { ShopifyChange } from '@ruvo/protocol/stores/store-records';
import { StyleSheet, View } from 'react-native';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { Chip } from '#/design/work-kit/Chip';
import { asShown } from '#/features/approvals/as-shown';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { Restore } from './Restore';

interface ChangeRowProps {
  change: ShopifyChange;
  now: number;
  /** Whether somebody looks at putting it back. */
  onHold: (isHeld: boolean) => void;
}

/** What was changed in a store, by whom, and the way back where there is one. */
export function ChangeRow({ change, now, onHold }: ChangeRowProps) {
  // The adapted copy serves the texts of this card; Restore below is given the change as it came
  // in.
  const shown = asShown(change);
  const { title, approval, reason } = shown;
  // The accent tone is turned into dim where the status chip is drawn; other tones pass unchanged.
  const { statusLabel, tone, who, when, high, canRestore, whyNot, summary } = changeView(shown, now, say);
  // The summary of the card for screen readers. A title "New price" with status "Applied", by
  // "Ruvo", "today" and at high risk reads "New price. Applied. Ruvo, today. High risk."
  const spoken = `${title}. ${tr(statusLabel)}. ${who}, ${when}.${high ? ` ${tr('High risk')}.` : ''}`;
  return (
    <Card style={styles.card}>
      <View {...spokenAs(verbatim(spoken))} style={styles.about}>
        <Text style={type.heading}>{verbatim(title)}</Text>
        <Text style={type.small}>{verbatim(joined(who, when))}</Text>
        <View style={styles.chips}>
          <Chip label={statusLabel} tone={tone === 'accent' ? 'dim' : tone} />
          {high ? <Chip label="High risk" tone="bad" /> : null}
          {approval === 'approved' ? <Chip label="You approved" /> : null}
        </View>
        {summary ? <Text style={styles.summary}>{verbatim(summary)}</Text> : null}
        {reason ? <Text style={type.small}>{verbatim(reason)}</Text> : null}
      </View>
      <Restore change={change} canRestore={canRestore} whyNot={whyNot} onHold={onHold} />
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3) },
    about: { gap: space(1.5) },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
    summary: { ...type.small, color: colors.text },
  }),
);
