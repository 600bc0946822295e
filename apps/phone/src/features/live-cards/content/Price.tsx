/*
 * Lists the parts of a price, then its total and an optional note. Parts and total go through the
 * same Line, so they align and are spoken alike.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { endBase } from '#/design/text/text-base';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { look, useStacked } from '#/features/live-cards/nodes/card-look';
import { lt } from '#/i18n/live-texts';

/** What something costs. The amounts are shown as they were written: nothing is added up. */
export const Price = ({ n: { items, total, note } }: { n: NodeOf<'price_breakdown'> }) => (
  <View>
    {items.map((item, index) => (
      <Line key={index} {...item} isFirst={index === 0} />
    ))}
    <Line label={total.label || lt('total')} amount={total.amount} isFirst={items.length === 0} isTotal />
    {note ? <Text style={[look.detail, styles.note]}>{verbatim(note)}</Text> : null}
  </View>
);

/**
 * The total isn't one of the items, yet it uses their shape without a detail.
 */
type LineProps = NodeOf<'price_breakdown'>['items'][number] & { isFirst: boolean; isTotal?: boolean };

/**
 * Spoken as label, detail, amount, so the amount comes last although it stands beside the label.
 * The first line has no rule above it; with no items at all, that first line is the total.
 */
function Line({ label, amount, detail, isFirst, isTotal = false }: LineProps) {
  // Stacked, the amount moves below its label and loses both its end alignment and its limit of
  // half the width.
  const stacked = useStacked();
  return (
    <View
      {...spokenAs(speak(verbatim(label), detail && verbatim(detail), verbatim(amount)))}
      style={[!stacked && look.line, !isFirst && look.ruled]}
    >
      <View style={!stacked && look.fill}>
        <Text style={isTotal ? styles.total : look.text}>{verbatim(label)}</Text>
        {detail ? <Text style={look.detail}>{verbatim(detail)}</Text> : null}
      </View>
      <Text style={[look.number, isTotal && styles.total, !stacked && [styles.beside, endBase()]]}>
        {verbatim(amount)}
      </Text>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    total: type.heading,
    beside: { maxWidth: '50%' },
    note: { marginTop: space(2) },
  }),
);
