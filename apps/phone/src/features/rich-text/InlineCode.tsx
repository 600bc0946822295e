import { use } from 'react';
import { Platform, StyleSheet, type TextStyle } from 'react-native';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, font, radius, size } from '#/design/theme';
import { themed } from '#/design/themed';
import { Way } from './Way';

/** Code in a line of text: it runs from left to right in every language, and is copied as it was written. */
export const InlineCode = ({ code }: { code: string }) =>
  Platform.OS === 'web' ? <BoxedCode code={code} /> : <SpacedCode code={code} />;

const LONGEST_TOGETHER = 32;

/** Browsers would end a line after any sign in a path: a short one stays together. */
const BoxedCode = ({ code }: { code: string }) => (
  <Text {...LEFT_TO_RIGHT} style={[styles.code, styles.boxed]}>
    {code.length > LONGEST_TOGETHER
      ? verbatim(code)
      : code.split(/(\s+)/).map((word, index) =>
          index % 2 ? (
            verbatim(word)
          ) : (
            <Text key={index} style={styles.word}>
              {verbatim(word)}
            </Text>
          ),
        )}
  </Text>
);

const LEFT_TO_RIGHT: object = { dir: 'ltr' };

/** Phones know no boxes within a line. Blanks stand in for them, and signs around the code for its direction. */
function SpacedCode({ code }: { code: string }) {
  const isTurned = use(Way) === 'rtl' && !/^[a-z](?:.*[a-z])?$/i.test(code);
  return (
    <Text style={styles.code}>
      <Text style={styles.blank}>{verbatim(isTurned ? '\u2066 ' : ' ')}</Text>
      {verbatim(code)}
      <Text style={styles.blank}>{verbatim(isTurned ? ' \u2069' : ' ')}</Text>
    </Text>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    code: {
      fontFamily: font.mono,
      fontSize: size.ui,
      borderRadius: radius.xs,
      backgroundColor: colors.surface3,
    },
    // Where it goes on in the next line, the box does as well.
    boxed: { paddingHorizontal: 4, WebkitBoxDecorationBreak: 'clone' } as TextStyle,
    word: { whiteSpace: 'nowrap' } as TextStyle,
    // Without a name it would be that of the code.
    blank: { fontFamily: 'System' },
  }),
);
