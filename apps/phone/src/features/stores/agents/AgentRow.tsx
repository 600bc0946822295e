/*
 * Shows one connected coding agent and lets the user revoke it in two steps. `agentView` derives
 * the wording, the dot and the revoked state from the record and the current time. The Revoke
 * button gives way to a question in the same card, and only its confirmation calls `revokeAgent`.
 * Once the record counts as revoked, the card fades and offers neither button nor question.
 */
import { agentView } from '@ruvo/client/stores/store-agents';
import { AGENT_LABELS, type CodingAgent } from '@ruvo/protocol/stores/store-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { easeLayout } from '#/design/motion/ease-layout';
import { ErrorText } from '#/design/text/ErrorText';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { asShown } from '#/features/approvals/as-shown';
import { useWhyNot } from '#/features/shared/useWhyNot';
import { AskFirst } from '#/features/stores/AskFirst';
import { revokeAgent } from '#/features/stores/store-actions';
import { inOnePiece } from '#/i18n/in-one-piece';
import { joined } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { useDoing } from '#/state/useDoing';
import { DotStatus } from './DotStatus';

export function AgentRow({ agent, now }: { agent: CodingAgent; now: number }) {
  // Only this beginning of the token is shown, followed by an ellipsis, so that the user can tell
  // connections with the same name apart.
  const { tokenPrefix } = agent;
  const tool = AGENT_LABELS[agent.kind];
  // What `asShown` returns serves the display alone. Revoking gets the `agent` from the props, so
  // nothing done for the reader's sake reaches the request.
  const { title, dot, text, seen, revoked } = agentView(asShown(agent), now, say);
  // While `doing` is set, both answers of the question are disabled, so it can't be closed or
  // confirmed twice in the middle of revoking. The error stands outside the question and stays
  // readable whichever part is open.
  const { doing, error, run } = useDoing<'revoke'>();
  const whyNot = useWhyNot("Couldn't revoke that connection.");
  // Confirming doesn't set this back. After a success `revoked` hides the question anyway; after a
  // failure it stays open for another try.
  const [asks, setAsks] = useState(false);
  const turn = (open: boolean) => {
    // Comes before the state update, so that the swap of button and question is what gets eased.
    easeLayout();
    setAsks(open);
  };
  return (
    <Card style={[styles.card, revoked && { opacity: 0.7 }]}>
      <View {...spokenAs(speak(verbatim(title), tool, text, verbatim(seen)))} style={styles.about}>
        <View style={styles.head}>
          <Text style={[type.heading, styles.title]}>{verbatim(title)}</Text>
          <DotStatus tone={dot} text={text} />
        </View>
        <Text style={styles.faint}>{verbatim(joined(tool, `${tokenPrefix}…`, seen))}</Text>
      </View>
      {revoked || asks ? null : (
        <Button
          kind="ghost"
          size="sm"
          icon="close"
          title="Revoke"
          accessibilityLabel={speak('Revoke', verbatim(title))}
          onPress={() => turn(true)}
          style={styles.revoke}
        />
      )}
      {asks && !revoked ? (
        <AskFirst
          question={trf(
            'Revoke {name}? It stops working right away, and anything it was working on is cancelled.',
            { name: inOnePiece(title) },
          )}
          action="Revoke"
          busy={doing !== null}
          disabled={doing !== null}
          onKeep={() => turn(false)}
          onSure={() => void run('revoke', (tell) => revokeAgent(agent, tell), whyNot)}
        />
      ) : null}
      <ErrorText>{error}</ErrorText>
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2) },
    about: { gap: space(1) },
    head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space(3) },
    title: { flexGrow: 1, flexShrink: 1, maxWidth: '100%' },
    faint: { ...type.caption, color: colors.textFaint },
    // Its title begins where the texts do.
    revoke: { alignSelf: 'flex-start', marginStart: -space(3) },
  }),
);
