import { StyleSheet } from 'react-native';
import { colors, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { LongText } from '#/features/approvals/LongText';

/** What a change consists of, a line for each. However many there are, the answer below stays in reach. */
export const Points = ({ children }: { children: readonly string[] }) =>
  children.length === 0 ? null : (
    <LongText lines={12} style={styles.points}>
      {children.map((point) => `• ${point}`).join('\n')}
    </LongText>
  );

const styles = themed(() => StyleSheet.create({ points: { ...type.small, color: colors.text } }));
