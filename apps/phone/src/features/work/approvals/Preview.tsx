import type { PreviewLine } from '@ruvo/client/organization/approval-words';
import { shownCommand, shownText } from '@ruvo/protocol/approvals/shown-command';
import { StyleSheet, View } from 'react-native';
import { breakable } from '#/design/text/breakable';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { LongText } from '#/features/approvals/LongText';
import { trf } from '#/i18n/lookup';

interface PreviewProps {
  rows: readonly PreviewLine[];
  /** Of a short preview: how many lines it shows only in part, or not at all. */
  hidden?: number;
}

const LABEL_WIDTH = 104;

/** What an action is given, a line for each thing. Long texts are folded. */
export function Preview({ rows, hidden }: PreviewProps) {
  const width = LABEL_WIDTH * useFontScale(2);
  if (rows.length === 0) return null;
  return (
    <View style={styles.rows}>
      {rows.map(({ k, v }, index) => (
        <View key={index} style={styles.row}>
          <Text style={[styles.label, { width }]}>{verbatim(shownText(k))}</Text>
          {/* As wide as its text, which so begins beside its label whichever way it runs. */}
          <View style={styles.place}>
            {hidden === undefined ? (
              <LongText selectable lines={4} style={styles.value}>
                {shownCommand(v)}
              </LongText>
            ) : (
              <Text style={styles.value}>{verbatim(breakable(shownText(v)))}</Text>
            )}
          </View>
        </View>
      ))}
      {hidden ? <Text style={styles.more}>{verbatim(trf('+{count} more', { count: hidden }))}</Text> : null}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    rows: { gap: space(1.5) },
    row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3) },
    label: { fontSize: size.label, lineHeight: 20, color: colors.textDim },
    place: { flexGrow: 1, flexShrink: 1, flexBasis: 140, alignItems: 'flex-start' },
    value: { ...type.small, color: colors.text },
    more: { ...type.small, fontWeight: weight.medium, color: colors.accentStrong },
  }),
);
