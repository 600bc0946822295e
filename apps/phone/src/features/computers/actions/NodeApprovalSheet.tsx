import type { NodeApproval } from '@ruvo/client/account/account-types';
import { canAllowOnPhone } from '@ruvo/client/computers/node-approvals';
import { shownCommand } from '@ruvo/protocol/approvals/shown-command';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { Sheet } from '#/design/overlays/Sheet';
import { announce } from '#/design/text/announce';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { trf } from '#/i18n/lookup';
import { ActionAnswers } from './ActionAnswers';
import { type AnswerAction, useActionAnswer } from './useActionAnswer';

interface NodeApprovalSheetProps {
  open: boolean;
  approval: NodeApproval;
  secondsLeft: number;
  /** Why nobody can prove here that they are the phone's owner. */
  noProof: string | null;
  onAnswer: AnswerAction;
  /** Closing the sheet answers nothing. */
  onLater: () => void;
}

const PROMPT_MAX = 120;

/** Asks whether a computer may do something. Its owner may just as well answer there. */
export function NodeApprovalSheet({
  open,
  approval,
  secondsLeft,
  noProof,
  onAnswer,
  onLater,
}: NodeApprovalSheetProps) {
  const { label } = approval;
  const name = shownCommand(approval.nodeName);
  const action = shownCommand(approval.summary);
  const prompt = cutText(trf('Allow: {action}', { action }), PROMPT_MAX);
  const { failure, allow, decline } = useActionAnswer(approval, prompt, onAnswer);
  const title = trf('Ruvo wants to use {name}', { name });
  const say = useEffectEvent(() => announce(speak(verbatim(title), verbatim(action))));
  // biome-ignore lint/correctness/useExhaustiveDependencies: each question is told once, and again when it has changed.
  useEffect(() => {
    if (open) say();
  }, [open, approval.id, action]);
  const obstacle = canAllowOnPhone(approval) ? noProof : verbatim(trf(TOO_OLD, { name }));
  return (
    <Sheet
      uninvited
      open={open}
      onClose={onLater}
      title={verbatim(title)}
      testID="computer-action"
      footer={
        <>
          <Live>{failure ? <Text style={styles.failure}>{failure}</Text> : null}</Live>
          <ActionAnswers
            // An answer belongs to what was read: if any of it changes, a hold begins anew.
            key={JSON.stringify(approval)}
            open={open}
            prompt={prompt}
            mayAllow={obstacle === null}
            onAllow={allow}
            onDecline={decline}
            onLater={onLater}
          />
        </>
      }
    >
      <View style={styles.body}>
        <View style={styles.action}>
          <Text role="heading" aria-level={3} maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.heading}>
            {verbatim(action)}
          </Text>
          {label ? <Text style={type.small}>{verbatim(shownCommand(label))}</Text> : null}
        </View>
        <Text role="timer" style={styles.time}>
          {verbatim(trf(BOTH_ASK, { n: secondsLeft }))}
        </Text>
        {obstacle ? <Text style={styles.obstacle}>{obstacle}</Text> : null}
      </View>
    </Sheet>
  );
}

const BOTH_ASK = 'Your Mac is asking too. Whichever you answer first counts. Declines automatically in {n}s.';
const TOO_OLD =
  'Update Ruvo AI on {name} to allow its actions from your phone. You can still decline here, or allow it on the Mac.';

const styles = themed(() =>
  StyleSheet.create({
    body: { gap: space(3) },
    action: { gap: space(1) },
    time: { ...type.small, fontVariant: ['tabular-nums'] },
    obstacle: { ...type.small, color: colors.warnText },
    failure: { ...type.small, textAlign: 'center', color: colors.warnText, paddingBottom: space(3) },
  }),
);
