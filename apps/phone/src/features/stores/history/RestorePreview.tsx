/*
 * Shows what a restore would do and asks for a yes or no. It holds no state: plan, steps and
 * conflicts come from the parent, which also carries out either answer. Conflicts add a warning
 * and turn the confirming button into a danger one, and a new set of them remounts the answer row.
 */
import type { RestorePlan } from '@ruvo/protocol/stores/store-records';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { ApprovalRiskBanner } from '#/features/approvals/ApprovalRiskBanner';
import { Points } from '#/features/stores/Points';

interface RestorePreviewProps {
  plan: RestorePlan;
  steps: readonly string[];
  /** What has changed in the store since. */
  conflicts: readonly string[];
  /**
   * Blocks both answers while a request runs: Cancel is disabled, and the confirming button shows
   * as busy.
   */
  isBusy: boolean;
  onRestore: () => void;
  onCancel: () => void;
}

export function RestorePreview({ plan, steps, conflicts, isBusy, onRestore, onCancel }: RestorePreviewProps) {
  // Conflicting parts count too, because they can still be forced. With 0 to restore and 2 in
  // conflict the sum is 2, so "Restore anyway" is offered; with 0 and 0 only Cancel remains, under
  // the title that it can't be restored.
  const canRestore = plan.wouldRestore + plan.conflicts > 0;
  // Taken from the listed texts, not from the plan's count, so the warning and the danger button
  // appear only along with something to read.
  const hasConflicts = conflicts.length > 0;
  return (
    <View style={styles.preview}>
      <Text role="heading" aria-level={3} style={type.heading}>
        {canRestore ? 'Restore preview (nothing changed yet)' : "This can't be restored"}
      </Text>
      {plan.message ? <Text style={type.small}>{verbatim(plan.message)}</Text> : null}
      <Points>{steps}</Points>
      {hasConflicts ? (
        <ApprovalRiskBanner
          tone="warning"
          title="The store changed since"
          body={verbatim(conflicts.join('\n'))}
          lines={12}
        />
      ) : null}
      {/* Whoever has just learned of more conflicts reads them first. */}
      <AnswerRow key={conflicts.join()} style={styles.pair}>
        {(press) => (
          <>
            <Button
              kind="secondary"
              size="sm"
              title="Cancel"
              disabled={isBusy}
              onPress={() => press(onCancel)}
            />
            {canRestore ? (
              <Button
                kind={hasConflicts ? 'danger' : 'primary'}
                size="sm"
                title={hasConflicts ? 'Restore anyway' : 'Restore'}
                busy={isBusy}
                onPress={() => press(onRestore)}
              />
            ) : null}
          </>
        )}
      </AnswerRow>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    preview: { gap: space(2), padding: space(3), borderRadius: radius.md, backgroundColor: colors.hover },
    pair: { justifyContent: 'flex-end' },
  }),
);
