/*
 * Shows a computer's request in a sheet, with a countdown and the answers in the footer. The
 * approval gives the texts, useActionAnswer makes allow and decline out of it, and ActionAnswers
 * offers them. One string made from the whole approval ties the parts together: it marks which
 * question has been seen and which one a hold belongs to. If the phone can't allow the action, the
 * sheet says why and still lets it be declined.
 */
import type { NodeApproval } from '@ruvo/client/account/account-types';
import { canAllowOnPhone } from '@ruvo/client/computers/node-approvals';
import { shownCommand } from '@ruvo/protocol/approvals/shown-command';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { Sheet } from '#/design/overlays/Sheet';
import { announce } from '#/design/text/announce';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { AnswerNote } from '#/features/approvals/AnswerNote';
import { LongText } from '#/features/approvals/LongText';
import { useSeen } from '#/features/approvals/useSeen';
import { trf } from '#/i18n/lookup';
import { ActionAnswers } from './ActionAnswers';
import { type AnswerAction, useActionAnswer } from './useActionAnswer';

interface NodeApprovalSheetProps {
  open: boolean;
  approval: NodeApproval;
  /**
   * Counted by the caller and passed in apart from the approval, so a passing second doesn't
   * change the question.
   */
  secondsLeft: number;
  /** Why nobody can prove here that they are the phone's owner. */
  noProof: string | null;
  onAnswer: AnswerAction;
  /** Closing the sheet answers nothing. */
  onLater: () => void;
}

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
  // Made from the same action text as the heading, so the confirmation names what was read.
  const prompt = trf('Allow: {action}', { action });
  const { allow, decline } = useActionAnswer(approval, prompt, onAnswer);
  const title = trf('Ruvo wants to use {name}', { name });
  // An effect event reads the latest title and action without being a dependency itself, so a
  // redraw for the countdown doesn't announce the question again.
  const say = useEffectEvent(() => announce(speak(verbatim(title), verbatim(action))));
  // biome-ignore lint/correctness/useExhaustiveDependencies: each question is told once, and again when it has changed.
  useEffect(() => {
    if (open) say();
  }, [open, approval.id, action]);
  // A change in any serialized field makes another string, and as a key it mounts ActionAnswers
  // afresh, which drops a hold in progress.
  const question = JSON.stringify(approval);
  // The open flag is part of it, so a sheet opened again counts as a new showing even with the
  // same question. The guard covers the sheet's own closing; the Later button calls onLater
  // directly.
  const ifSeen = useSeen(`${open} ${question}`);
  // Null means that nothing stands in the way, and only then is the hold offered. A computer that
  // can't be answered with an approval from the phone comes first; the phone's own lack of proof
  // counts only after that.
  const obstacle = canAllowOnPhone(approval) ? noProof : verbatim(trf(TOO_OLD, { name }));
  return (
    <Sheet
      uninvited
      open={open}
      onClose={() => ifSeen(onLater)}
      title={verbatim(title)}
      testID="computer-action"
      footer={
        <>
          <AnswerNote id={approval.id} style={styles.failure} />
          <ActionAnswers
            // An answer belongs to what was read: if any of it changes, a hold begins anew.
            key={question}
            id={approval.id}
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
          <LongText role="heading" aria-level={3} lines={8} maxScale={ROW_MAX_SCALE} style={type.heading}>
            {action}
          </LongText>
          {label ? (
            <LongText lines={4} style={type.small}>
              {shownCommand(label)}
            </LongText>
          ) : null}
        </View>
        <Text role="timer" style={styles.time}>
          {verbatim(trf(BOTH_ASK, { n: secondsLeft }))}
        </Text>
        {obstacle ? <Text style={styles.obstacle}>{obstacle}</Text> : null}
      </View>
    </Sheet>
  );
}

/**
 * With 42 seconds left it ends in "Declines automatically in 42s."
 */
const BOTH_ASK = 'Your Mac is asking too. Whichever you answer first counts. Declines automatically in {n}s.';
const TOO_OLD =
  'Update Ruvo AI on {name} to allow its actions from your phone. You can still decline here, or allow it on the Mac.';

const styles = themed(() =>
  StyleSheet.create({
    body: { gap: space(3) },
    action: { gap: space(1) },
    time: { ...type.small, fontVariant: ['tabular-nums'] },
    obstacle: { ...type.small, color: colors.warnText },
    failure: { textAlign: 'center', color: colors.warnText, marginTop: 0, paddingBottom: space(3) },
  }),
);
