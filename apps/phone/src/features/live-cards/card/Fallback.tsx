/*
 * Draws a plain card with whatever title and summary can be read from a document. LiveCard uses it
 * in two cases: when the spec fails validation, and as the fallback of the Boundary when drawing
 * throws. For that reason the spec comes in as unknown, and its fields are checked before use.
 */
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { StyleSheet, View } from 'react-native';
import { IconTile } from '#/design/icons/IconTile';
import { CARD_WIDTH } from '#/design/layout-widths';
import { Card } from '#/design/surfaces/Card';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { look } from '#/features/live-cards/nodes/card-look';
import { lt } from '#/i18n/live-texts';

/** Stands for a card that can't be drawn, whatever its document holds. */
export function Fallback({ spec }: { spec: unknown }) {
  // An error thrown here wouldn't be caught by the Boundary that shows this fallback, but would go
  // on to the next one above it.
  const { title, summary } = recordOf(spec);
  // A title that isn't text is replaced by a general word, so the card has a name on screen and
  // for a screen reader.
  const name = verbatim(isText(title) ? title : lt('card'));
  // False when the summary isn't text, which leaves out its line below.
  const gist = isText(summary) && verbatim(summary);
  return (
    <Card style={CARD_WIDTH}>
      <View {...spokenAs(speak(name, gist))} style={look.line}>
        <IconTile glyph="sparkle" color={colors.textDim} />
        <View style={[look.fill, styles.texts]}>
          <Text numberOfLines={useMostLines(2)} maxFontSizeMultiplier={TITLE_MAX_SCALE} style={type.heading}>
            {name}
          </Text>
          {gist ? <Text style={look.text}>{gist}</Text> : null}
          <Text style={look.detail}>{verbatim(lt('fallback'))}</Text>
        </View>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({ texts: { gap: space(1) } });
