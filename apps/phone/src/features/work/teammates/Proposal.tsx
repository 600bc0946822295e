import { ago } from '@ruvo/client/organization/ages';
import { previewRows } from '@ruvo/client/organization/approval-words';
import { proposalSummary } from '@ruvo/client/organization/teammate-rules';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import type { AgentTask } from '@ruvo/protocol/organization/work-records';
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { ErrorText } from '#/design/text/ErrorText';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { ApprovalOutcomeRow } from '#/features/approvals/ApprovalOutcomeRow';
import { useStill } from '#/features/approvals/useStill';
import { Preview } from '#/features/work/approvals/Preview';
import { work } from '#/features/work/work-store';
import { joined } from '#/i18n/joined';
import { say } from '#/i18n/say';
import { answered } from '#/state/connection/answered';
import { useDoing } from '#/state/useDoing';
import { findTask } from './find-task';

const MOST_ROWS = 4;

interface ProposalProps {
  agentId: string;
  task: AgentTask;
  onDecided: (task: AgentTask) => void;
}

/** What a teammate would do, if somebody lets it. */
export function Proposal({ agentId, task, onDecided }: ProposalProps) {
  const { title, detail } = proposalSummary(task);
  const { doing, error, run } = useDoing<'accept' | 'reject'>();

  const buttons = useRef<View>(null);
  const { isStill, ifStill } = useStill(buttons);
  const isOff = doing !== null || !isStill;

  const decide = (accepted: boolean) =>
    run(accepted ? 'accept' : 'reject', async () => {
      try {
        const answer = await answered(() => work.decideProposal(agentId, task.id, accepted));
        void (accepted ? haptic.success() : haptic.warn());
        onDecided(answer ?? { ...task, accepted });
      } catch (failure) {
        // Somebody else may have decided, or only the answer got lost.
        const now = await findTask(agentId, ({ id }) => id === task.id);
        if (typeof now?.accepted === 'boolean') onDecided(now);
        if (now?.accepted !== accepted) throw failure;
      }
    });

  const isOpen = task.accepted === null || task.accepted === undefined;
  const about = joined(detail && shownText(detail), ago(task.createdAt, undefined, say));
  return (
    <Card style={styles.card}>
      <CardHead icon="bulb-outline" title={verbatim(shownText(title))} subtitle={verbatim(about)} lines={3} />
      <Preview rows={previewRows(task.proposal?.args, MOST_ROWS)} />
      {isOpen ? (
        <View ref={buttons} style={styles.buttons}>
          <Button
            kind="secondary"
            size="sm"
            title="Reject"
            busy={doing === 'reject'}
            disabled={isOff}
            onPress={() => ifStill(() => void decide(false))}
          />
          <Button
            size="sm"
            title="Accept"
            busy={doing === 'accept'}
            disabled={isOff}
            onPress={() => ifStill(() => void decide(true))}
          />
        </View>
      ) : (
        <ApprovalOutcomeRow
          kind={task.accepted ? 'approved' : 'denied'}
          label={task.accepted ? 'Accepted' : 'Rejected'}
        />
      )}
      <ErrorText>{error}</ErrorText>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: space(2) },
});
