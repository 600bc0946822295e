import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { BLOCK_MAX_SCALE, blockLook } from './block-look';

interface WholeWordsProps {
  text: string;
  /** There is room for so many. */
  lines?: number;
  /** Follow in plain letters: on lines of their own, if there may be more than one. */
  details?: string;
  style?: StyleProp<TextStyle>;
}

/** A browser would go on with a long word in the next line, wherever it ends, or cut its last letter in half. */
const UNBROKEN: object = {
  wordWrap: 'normal',
  wordBreak: 'normal',
  hyphens: 'auto',
  overflow: 'hidden',
  textOverflow: 'ellipsis',
};

/** One as long as this may do so: hardly any room is wide enough for it. */
const VERY_LONG = /\p{L}{13}/u;
const BROKEN: object = { wordWrap: 'break-word' };

/** For where there is hardly room: the text ends with a word, and not with dots that take the place of letters. */
export function WholeWords({ text, lines = 1, details, style }: WholeWordsProps) {
  const look = [blockLook.title, UNBROKEN, VERY_LONG.test(text) && BROKEN, style];
  const { lineHeight = 0 } = StyleSheet.flatten<TextStyle>(look);
  return (
    <View style={{ maxHeight: lines * lineHeight * useFontScale(BLOCK_MAX_SCALE), overflow: 'hidden' }}>
      <Text android_hyphenationFrequency="normal" maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={look}>
        {verbatim(text)}
        {details ? (
          <Text maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={[blockLook.time, UNBROKEN, { lineHeight }]}>
            {verbatim((lines > 1 ? '\n' : '  ') + details)}
          </Text>
        ) : null}
      </Text>
    </View>
  );
}
