/*
 * A chip that pops in with a brain glyph and the remembered text. For screen readers the word and
 * the text are joined into one phrase by `named`, while on screen they are two runs of one
 * paragraph, the first of them bold.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Glyph } from '#/design/icons/Glyph';
import { pop } from '#/design/motion/entrances';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { named } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { FirstLine } from './FirstLine';

/** Something that the assistant will know from now on. */
export const MemoryChip = ({ text }: { text: string }) => (
  <Animated.View entering={pop()}>
    <View {...spokenAs(verbatim(named(tr('Remembered'), text)))} style={styles.chip}>
      <FirstLine height={type.small.lineHeight}>
        <Glyph name="brain" size={14} color={colors.textDim} />
      </FirstLine>
      <Text style={styles.text}>
        <Text style={styles.what}>Remembered</Text>
        {verbatim(` ${text}`)}
      </Text>
    </View>
  </Animated.View>
);

/**
 * `text` builds on `type.small`, whose line height is also handed to FirstLine. Change both
 * together, or the glyph no longer lines up with the first line. `minWidth: 0` lets a long text
 * shrink and wrap beside it.
 */
const styles = themed(() =>
  StyleSheet.create({
    chip: {
      flexDirection: 'row',
      gap: space(2),
      paddingVertical: 7,
      paddingHorizontal: space(3),
      borderRadius: radius.field,
      backgroundColor: colors.hover,
    },
    text: { ...type.small, flex: 1, minWidth: 0, color: colors.text },
    what: { fontWeight: weight.semibold },
  }),
);
