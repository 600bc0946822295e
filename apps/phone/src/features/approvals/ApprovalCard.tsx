import type { TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { shownCommand } from '@ruvo/protocol/approvals/shown-command';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';

export interface ApprovalCardProps {
  a: TurnApproval;
  /** Left out where the question can't be answered. */
  onAnswer?: (choice: ApprovalChoice) => void;
  /** For places outside a chat's thread. */
  sessionId?: string | null;
}

/** What must be held to be allowed can only be denied here. */
export function ApprovalCard({ a, onAnswer }: ApprovalCardProps) {
  const { command, description, hold, state } = a;
  const isSending = state === 'sending';
  if (!onAnswer || (state !== 'pending' && !isSending)) return null;
  return (
    <Card style={styles.question}>
      <Text style={type.heading}>Ruvo needs your OK</Text>
      {description ? <Text style={type.small}>{verbatim(description)}</Text> : null}
      {command ? (
        <Text selectable style={styles.command}>
          {verbatim(shownCommand(command))}
        </Text>
      ) : null}
      <View style={styles.actions}>
        <Button
          size="sm"
          kind="secondary"
          title="Deny"
          disabled={isSending}
          onPress={() => onAnswer('deny')}
        />
        {hold ? null : (
          <Button size="sm" title="Allow once" busy={isSending} onPress={() => onAnswer('once')} />
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  question: { gap: space(2) },
  command: { ...type.mono, lineHeight: 18 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2), marginTop: space(1) },
});
