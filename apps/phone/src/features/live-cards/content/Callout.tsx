/*
 * Draws a tinted box with an optional title above a Markdown body. The tone sets the colours and
 * whether assistive technology is told of an alert.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { radius, space, weight } from '#/design/theme';
import { look } from '#/features/live-cards/nodes/card-look';
import { Markdown } from '#/features/rich-text/Markdown';
import { toneColors } from './tone-colors';

/** Something that mustn't be missed. */
export function Callout({ n: { tone, title, md } }: { n: NodeOf<'callout'> }) {
  // `soft` fills the box and `text` colours the title alone; the body is given no colour.
  const { text, soft } = toneColors(tone);
  // Screen readers may announce an alert unasked, so the other tones get no role.
  const isAlert = tone === 'danger' || tone === 'warning';
  return (
    <View role={isAlert ? 'alert' : undefined} style={[styles.callout, { backgroundColor: soft }]}>
      {title ? (
        <Text selectable style={[look.text, styles.title, { color: text }]}>
          {verbatim(title)}
        </Text>
      ) : null}
      <Markdown text={md} size="sm" tight />
    </View>
  );
}

const styles = StyleSheet.create({
  callout: { gap: space(1), padding: space(3), borderRadius: radius.md },
  title: { fontWeight: weight.semibold },
});
