/*
 * Shows the cost of a run in one of three forms: nothing, a plain amount, or an amount beside its
 * budget with a bar. The budget is looked at first, and the bar is reached only when there is one.
 */
import type { SwarmRun } from '@ruvo/client/helper-teams/records';
import { runSpend, usd } from '@ruvo/client/helper-teams/run-views';
import { StyleSheet, View } from 'react-native';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';

const NEARLY_ALL = 0.8;

/** What the run has cost, beside what it may. */
export function RunSpend({ run }: { run: SwarmRun }) {
  const spent = runSpend(run);
  const { budgetUsd } = run;
  // A budget of 0 counts as none, which also keeps the division below from dividing by zero.
  if (!budgetUsd) {
    return spent > 0 ? (
      <Text style={styles.text}>{verbatim(trf('{amount} spent', { amount: inOnePiece(usd(spent)) }))}</Text>
    ) : null;
  }
  // Capped for the bar alone: 6 spent of 5 gives a share of 1, while the text still says 6. At 4
  // of 5 the share is 0.8 and the bar already turns to the warning colour.
  const share = Math.min(1, spent / budgetUsd);
  return (
    <View style={styles.line}>
      <Text style={styles.text}>
        {verbatim(
          trf('{spent} of {budget}', { spent: inOnePiece(usd(spent)), budget: inOnePiece(usd(budgetUsd)) }),
        )}
      </Text>
      <ProgressBar share={share} color={share >= NEARLY_ALL ? colors.warning : undefined} />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(2) },
    text: { ...type.small, fontVariant: ['tabular-nums'] },
  }),
);
