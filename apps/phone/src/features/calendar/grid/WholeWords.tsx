import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { BLOCK_MAX_SCALE, blockLook } from './block-look';

interface WholeWordsProps {
  text: string;
  /** There is room for so many. */
  lines?: number;
  /** Follows in plain letters: on a line of its own, if there may be more than one. */
  time?: string;
  /** Follows the time, as far as there is room for whole words. */
  place?: string | null;
  style?: StyleProp<TextStyle>;
}

/** A browser would go on with a long word in the next line, wherever it ends. */
const UNBROKEN: object = { wordWrap: 'normal', wordBreak: 'normal', hyphens: 'auto' };

/** "10 AM" is one word here. */
const IN_ONE_PIECE: object = { whiteSpace: 'nowrap' };

/** For where there is hardly room: the text ends with a word, and not with dots that take the place of letters. */
export function WholeWords({ text, lines = 1, time, place, style }: WholeWordsProps) {
  const look = [blockLook.title, UNBROKEN, style];
  const { lineHeight = 0 } = StyleSheet.flatten<TextStyle>(look);
  return (
    <View style={{ maxHeight: lines * lineHeight * useFontScale(BLOCK_MAX_SCALE), overflow: 'hidden' }}>
      <Text android_hyphenationFrequency="normal" maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={look}>
        {verbatim(text)}
        {time ? (
          <Text maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={[blockLook.time, UNBROKEN, { lineHeight }]}>
            {verbatim(lines > 1 ? '\n' : '  ')}
            <Text
              maxFontSizeMultiplier={BLOCK_MAX_SCALE}
              style={[blockLook.time, IN_ONE_PIECE, { lineHeight }]}
            >
              {verbatim(time)}
            </Text>
            {place ? verbatim(` · ${place}`) : null}
          </Text>
        ) : null}
      </Text>
    </View>
  );
}
