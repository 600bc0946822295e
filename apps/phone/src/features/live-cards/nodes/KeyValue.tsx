/*
 * Lists pairs of a key and a value, clamped like the other lists, with the number of hidden pairs
 * below. Each pair is spoken as one phrase, "key: value", so that a listener doesn't hear the two
 * apart.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { endBase, startBase } from '#/design/text/text-base';
import { verbatim } from '#/design/text/verbatim';
import { look, useStacked } from './card-look';
import { useClamped } from './clamp-items';
import { More } from './More';

/** What something is, line by line. */
export function KeyValue({ n: { items } }: { n: NodeOf<'keyvalue'> }) {
  const { shown, rest } = useClamped(items);
  // Stacked, the value goes below its key and begins at the start edge. Otherwise the key takes
  // 36% of the width, and the value fills the rest and is aligned to the end.
  const stacked = useStacked();
  return (
    <View>
      {shown.map(({ k, v }, index) => (
        <View
          key={index}
          {...spokenAs(verbatim(`${k}: ${v}`))}
          style={[!stacked && look.line, index > 0 && look.ruled]}
        >
          <Text style={[look.detail, styles.key, !stacked && styles.beside]}>{verbatim(k)}</Text>
          <Text selectable style={[look.text, stacked ? startBase() : [look.fill, endBase()]]}>
            {verbatim(v)}
          </Text>
        </View>
      ))}
      <More n={rest} />
    </View>
  );
}

const styles = StyleSheet.create({
  // Its smaller letters stand on the same line as the value's.
  key: { lineHeight: 20 },
  beside: { width: '36%' },
});
