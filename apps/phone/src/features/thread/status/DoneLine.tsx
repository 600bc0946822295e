/*
 * Shows a mark, a label and an optional detail for work that is over. The tone picks between a
 * check and a stop sign, and only the check has a moving form.
 */
import { StyleSheet, View } from 'react-native';
import { CheckMark } from '#/design/icons/CheckMark';
import { Glyph } from '#/design/icons/Glyph';
import { Icon } from '#/design/icons/Icon';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { FirstLine } from '#/features/thread/steps/FirstLine';

interface DoneLineProps {
  label: Words;
  /** "muted" for work that was stopped. */
  tone?: 'success' | 'muted';
  /**
   * Follows the label after a dot, inside the same text, so both are cut off together when the
   * line is too long. An empty one leaves out the dot as well.
   */
  detail?: string;
  /** It ended a while ago: nothing moves any more. */
  still?: boolean;
}

/** How work ended, in one line. */
export const DoneLine = ({ label, tone = 'success', detail, still = false }: DoneLineProps) => (
  <View style={styles.line}>
    <FirstLine height={type.small.lineHeight}>
      {tone === 'success' ? (
        <Check still={still} />
      ) : (
        <Icon name="stop-circle-outline" size={14} color={colors.textDim} />
      )}
    </FirstLine>
    <Text numberOfLines={useMostLines(1)} style={styles.label}>
      {label}
      {detail ? <Text style={styles.detail}>{verbatim(` · ${detail}`)}</Text> : null}
    </Text>
  </View>
);

/**
 * Both forms get the same size, colour and stroke, so a line looks the same whether it has just
 * ended or is shown again later. The stop sign doesn't pass through here and ignores the still
 * flag.
 */
function Check({ still }: { still: boolean }) {
  const look = { size: 14, color: colors.textDim, stroke: 2.4 };
  return still ? <Glyph name="check" {...look} /> : <CheckMark {...look} />;
}

/**
 * The detail is nested in the label and inherits its font size. Only weight and colour are set
 * back here.
 */
const styles = themed(() =>
  StyleSheet.create({
    line: { flexDirection: 'row', gap: 6, minHeight: 20, paddingVertical: 1 },
    label: { ...type.small, flexShrink: 1, fontWeight: weight.medium },
    detail: { fontWeight: weight.regular, color: colors.textFaint },
  }),
);
