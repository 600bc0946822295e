import { type StyleProp, type TextStyle, View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { BLOCK_MAX_SCALE, blockLook } from './block-look';

interface WholeWordsProps {
  text: string;
  style?: StyleProp<TextStyle>;
}

/** One line for where there is hardly room: it ends with a word, and not with dots that take the place of letters. */
export const WholeWords = ({ text, style }: WholeWordsProps) => (
  <View style={{ height: blockLook.title.lineHeight * useFontScale(BLOCK_MAX_SCALE), overflow: 'hidden' }}>
    <Text maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={[blockLook.title, style]}>
      {verbatim(text)}
    </Text>
  </View>
);
