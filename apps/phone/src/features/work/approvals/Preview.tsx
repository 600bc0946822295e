import type { previewRows } from '@ruvo/client/organization/approval-words';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import { StyleSheet, View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface PreviewProps {
  rows: ReturnType<typeof previewRows>;
  compact?: boolean;
}

const LABEL_WIDTH = 104;

/** What an action is given, a line for each thing. */
export function Preview({ rows, compact = false }: PreviewProps) {
  const width = LABEL_WIDTH * useFontScale(2);
  const mostLines = useMostLines(compact ? 1 : 4);
  if (rows.length === 0) return null;
  return (
    <View style={styles.rows}>
      {rows.map(({ k, v }, index) => (
        <View key={index} style={styles.row}>
          <Text numberOfLines={1} style={[styles.label, { width }]}>
            {verbatim(shownText(k))}
          </Text>
          {/* As wide as its text, which so begins beside its label whichever way it runs. */}
          <View style={styles.place}>
            <Text selectable={!compact} numberOfLines={mostLines} style={styles.value}>
              {verbatim(shownText(v))}
            </Text>
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    rows: { gap: space(1.5) },
    row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3) },
    label: { fontSize: size.label, lineHeight: 20, textTransform: 'capitalize', color: colors.textDim },
    place: { flexGrow: 1, flexShrink: 1, flexBasis: 140, alignItems: 'flex-start' },
    value: { ...type.small, color: colors.text },
  }),
);
