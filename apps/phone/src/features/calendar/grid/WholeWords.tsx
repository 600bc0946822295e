import { type StyleProp, type TextStyle, View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { BLOCK_MAX_SCALE, blockLook } from './block-look';

interface WholeWordsProps {
  text: string;
  /** Follows in the same line, in plain letters. */
  time?: string;
  style?: StyleProp<TextStyle>;
}

/** A browser would go on with a long word in the next line, out of sight. */
const UNBROKEN: object = { wordWrap: 'normal' };

/** One line for where there is hardly room: it ends with a word, and not with dots that take the place of letters. */
export const WholeWords = ({ text, time, style }: WholeWordsProps) => (
  <View style={{ height: blockLook.title.lineHeight * useFontScale(BLOCK_MAX_SCALE), overflow: 'hidden' }}>
    <Text maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={[blockLook.title, UNBROKEN, style]}>
      {verbatim(text)}
      {time ? (
        <Text maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={blockLook.time}>
          {verbatim(`  ${time}`)}
        </Text>
      ) : null}
    </Text>
  </View>
);
