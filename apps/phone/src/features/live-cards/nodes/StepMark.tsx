/*
 * Picks the mark for a step from its status: a spinner, a round mark with a glyph or a dash in it,
 * or the step's number. The status in words goes along as the label with whichever mark is drawn.
 */
import type { StepStatus } from '@ruvo/protocol/live-cards/ui-words';
import { StyleSheet, View } from 'react-native';
import { Glyph } from '#/design/icons/Glyph';
import { RoundMark } from '#/design/icons/RoundMark';
import { Spinner } from '#/design/status/Spinner';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { lt } from '#/i18n/live-texts';

/** How a step stands. One that hasn't begun shows its number. */
export function StepMark({ status, number }: { status: StepStatus; number: number }) {
  const label = lt(status);
  switch (status) {
    case 'running':
      return (
        <View style={styles.spinner}>
          <Spinner size={16} color={colors.text} label={verbatim(label)} />
        </View>
      );
    case 'done':
      return (
        <RoundMark label={label} background={colors.successSoft}>
          <Glyph name="check" size={12} color={colors.successText} stroke={2.6} />
        </RoundMark>
      );
    case 'failed':
      return (
        <RoundMark label={label} background={colors.dangerSoft}>
          <Glyph name="x" size={12} color={colors.dangerText} stroke={2.6} />
        </RoundMark>
      );
    case 'skipped':
      return (
        <RoundMark label={label}>
          <View style={[styles.dash, { backgroundColor: colors.textDim }]} />
        </RoundMark>
      );
    // Takes every status without a case above, and is the only branch that uses the number.
    default:
      return <RoundMark label={label}>{number}</RoundMark>;
  }
}

/**
 * The padding brings the spinner of 16 to 20 across. Colours are not kept here but read while the
 * mark is drawn.
 */
const styles = StyleSheet.create({
  spinner: { padding: 2 },
  dash: { width: 8, height: 1.5, borderRadius: 1 },
});
