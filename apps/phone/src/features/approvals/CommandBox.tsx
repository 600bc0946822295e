import { StyleSheet, View } from 'react-native';
import { directionOf } from '#/design/text/direction';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { LongText } from './LongText';

const LEFT_TO_RIGHT = '\u200E';

/** A command runs from left to right, whatever its words are: a line that begins with an Arabic one needs a mark. */
const leftToRight = (command: string) =>
  command.replace(/^.+$/gm, (line) => (directionOf(line) === 'rtl' ? LEFT_TO_RIGHT + line : line));

interface CommandBoxProps {
  command: string;
  /** How many show at first. */
  lines?: number;
  /** It only adds to what stands above. */
  dim?: boolean;
}

/** The command that somebody is asked to allow. */
export const CommandBox = ({ command, lines = 6, dim = false }: CommandBoxProps) => (
  <View style={styles.box}>
    <LongText selectable lines={lines} style={dim ? styles.dim : styles.command}>
      {leftToRight(command)}
    </LongText>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    box: {
      paddingVertical: space(2.5),
      paddingHorizontal: space(3),
      borderRadius: radius.field,
      backgroundColor: colors.codeBg,
    },
    command: { ...type.mono, lineHeight: 18 },
    dim: { ...type.mono, lineHeight: 18, color: colors.textDim },
  }),
);
