import type { previewRows } from '@ruvo/client/organization/approval-words';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import { StyleSheet, View } from 'react-native';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface PreviewProps {
  rows: ReturnType<typeof previewRows>;
  compact?: boolean;
}

/** What an action is given, a line for each thing. */
export const Preview = ({ rows, compact = false }: PreviewProps) =>
  rows.length > 0 ? (
    <View style={styles.rows}>
      {rows.map(({ k, v }) => (
        <View key={k} style={styles.row}>
          <Text numberOfLines={1} style={styles.label}>
            {verbatim(shownText(k))}
          </Text>
          <Text selectable={!compact} numberOfLines={compact ? 1 : 4} style={styles.value}>
            {verbatim(shownText(v))}
          </Text>
        </View>
      ))}
    </View>
  ) : null;

const styles = themed(() =>
  StyleSheet.create({
    rows: { gap: space(1.5) },
    row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3) },
    label: { width: 88, fontSize: size.label, lineHeight: 20, color: colors.textDim },
    value: { ...type.small, flexGrow: 1, flexShrink: 1, flexBasis: 140, color: colors.text },
  }),
);
