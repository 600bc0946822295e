/*
 * Draws a quotation in italics behind the rule that rich text uses, with its origin below. Words
 * and origin are spoken as one.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { View } from 'react-native';
import { directionOf } from '#/design/text/direction';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { look } from '#/features/live-cards/nodes/card-look';
import { Quote as QuoteRule } from '#/features/rich-text/Quote';
import { textWay, WayBox } from '#/features/rich-text/Way';

export function Quote({ n: { text, by, source } }: { n: NodeOf<'quote'> }) {
  // With both parts they are joined by a comma; with one there is no stray comma, and with none
  // the line is left out.
  const origin = [by, source].filter(Boolean).join(', ');
  // Taken from the quoted words alone. The origin and the box follow them, even if the origin is
  // in another script.
  const way = directionOf(text);
  return (
    <WayBox way={way}>
      <QuoteRule>
        <View {...spokenAs(speak(verbatim(text), verbatim(origin)))} style={{ gap: space(1) }}>
          <Text selectable style={[look.text, textWay(way), { fontStyle: 'italic' }]}>
            {verbatim(text)}
          </Text>
          {origin ? <Text style={[look.detail, textWay(way)]}>{verbatim(origin)}</Text> : null}
        </View>
      </QuoteRule>
    </WayBox>
  );
}
