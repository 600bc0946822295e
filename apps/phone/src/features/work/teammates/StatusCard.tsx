/*
 * Shows one teammate's stage, acceptance rate and spending as chips, and offers a single button
 * that pauses it or resumes it. Both directions go through change, which hands the request to
 * changeStage inside run, so one busy state and one error serve them. Pausing asks for
 * confirmation first, while resuming goes through the press that AnswerRow supplies. A retired
 * teammate gets no button. The stage shown comes from the agent prop, not from local state.
 */
import { RESUME_STAGE, stageInfo } from '@ruvo/client/organization/teammate-rules';
import type { AgentStage } from '@ruvo/protocol/organization/teammates';
import type { AgentScorecard, WorkAgent } from '@ruvo/protocol/organization/work-records';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { confirm } from '#/design/overlays/dialog';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { Chip } from '#/design/work-kit/Chip';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { useWhyNot } from '#/features/shared/useWhyNot';
import { stageTone } from '#/features/work/home/TeammateRow';
import { sentences } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { shownMoney } from '#/i18n/money';
import { useDoing } from '#/state/useDoing';
import { changeStage } from './teammate-actions';

interface StatusCardProps {
  agent: WorkAgent;
  scorecard: AgentScorecard | null;
  loadError: string | null;
}

/** How freely a teammate acts, and the way to stop it. */
export function StatusCard({ agent, scorecard, loadError }: StatusCardProps) {
  // A teammate with a budget but no recorded spending counts as having spent 0. A missing or zero
  // budget leaves out the money chip altogether.
  const { name, stage, ownerName, budgetCentsMonth: budget, spentCentsMonth: spent = 0 } = agent;
  const { label, blurb } = stageInfo(stage);
  const { doing, error, run } = useDoing<'change'>();
  const whyNot = useWhyNot("Couldn't do that");
  const isPaused = stage === 'paused';

  // The tell that run supplies is passed down to changeStage, which uses it while the outcome of a
  // request is still unknown. The error that run keeps is shown in preference to loadError.
  const change = (next: AgentStage) => run('change', (tell) => changeStage(agent, next, tell), whyNot);

  async function pause() {
    const isSure = await confirm({
      title: verbatim(trf('Pause {name}?', { name })),
      message: 'It stops right away and does nothing until someone resumes it.',
      action: 'Pause',
      destructive: true,
    });
    // Nothing is sent unless the dialog is confirmed.
    if (isSure) await change('paused');
  }

  // Undefined without a scorecard, hence the check for a number below: a rate of 0 must still show
  // as 0% accepted. A rate of 0.876 shows as 88%.
  const rate = scorecard?.acceptRate;
  // Without an owner's name this stays empty or undefined, and no "Reports to" sentence is formed.
  const owner = ownerName && trf('Reports to {owner}.', { owner: ownerName });
  return (
    <Card style={styles.card}>
      <View style={styles.chips}>
        <Chip label={label} tone={stageTone(stage)} />
        {typeof rate === 'number' ? (
          <Chip label={verbatim(trf('{percent}% accepted', { percent: Math.round(rate * 100) }))} />
        ) : null}
        {budget ? (
          <Chip
            label={verbatim(
              trf('{spent} of {budget}', {
                spent: shownMoney(spent, 'USD'),
                budget: shownMoney(budget, 'USD'),
              }),
            )}
          />
        ) : null}
      </View>
      <Text style={type.small}>{verbatim(sentences(tr(blurb), owner))}</Text>
      {stage === 'retired' ? null : (
        <AnswerRow style={styles.end}>
          {(press) => (
            <Button
              kind="secondary"
              size="sm"
              title={isPaused ? 'Resume in shadow mode' : 'Pause'}
              busy={doing !== null}
              // It always stops.
              onPress={() => (isPaused ? press(() => void change(RESUME_STAGE)) : void pause())}
            />
          )}
        </AnswerRow>
      )}
      <ErrorText>{error ?? loadError}</ErrorText>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
  end: { alignSelf: 'flex-end' },
});
