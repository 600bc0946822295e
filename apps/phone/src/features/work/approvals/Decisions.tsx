/*
 * Offers the yes and the no for one request, and sends either through `giveAnswer` under the
 * request's id. What `useAnswer` reports for that id disables the buttons and marks the one that
 * is busy. A held approval first gets a proof from `prove`, bound to an abort signal, and only
 * then sends its answer. Refusing or unmounting aborts that signal, so a check still under way
 * doesn't end in a yes.
 */
import { isMoneyApproval, toolLabel } from '@ruvo/client/organization/approval-words';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { AnswerRow, type Press } from '#/features/approvals/AnswerRow';
import { forgetFailure, giveAnswer, useAnswer } from '#/features/approvals/answers';
import { HoldToApprove } from '#/features/approvals/HoldToApprove';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';
import { noBiometrics } from '#/platform/biometrics';
import { confirmationOf, decide, prove } from './decide';
import { decideError } from './decide-error';

interface DecisionsProps {
  a: WorkApproval;
  amount: string | null;
  compact: boolean;
  /** Opens the whole request, which must be read before it is approved. */
  onWhole?: () => void;
  /** Until then it can be decided. */
  when: string;
}

/** Money is approved by holding and the phone's own check, everything else by a press. */
export function Decisions({ a, amount, compact, onWhole, when }: DecisionsProps) {
  const { sent, isUnsure } = useAnswer(a.id);

  /** Ends with the question, and with a no: a finger that comes later approves nothing. */
  const consent = useRef(new AbortController());
  // The ref is read when the cleanup runs, so it ends the latest hold, not the one from mounting.
  // `ApprovalCard` keys this component by what is asked: a changed amount unmounts it and ends the
  // hold, while a new deadline doesn't.
  useEffect(() => () => consent.current.abort(), []);

  // Passes on the request as this render showed it, so that `decide` can turn it down if it has
  // changed since.
  const answer = (isYes: boolean, proof?: Awaited<ReturnType<typeof prove>>) =>
    giveAnswer(a.id, isYes, (tell) => decide(a, isYes, tell, proof), decideError);
  const approve = () => void answer(true);
  const refuse = () => {
    // Comes before the refusal is sent, or a check finishing in between could still approve.
    consent.current.abort();
    void answer(false);
  };
  async function approveHeld() {
    forgetFailure(a.id);
    // An aborted controller stays aborted. If a refusal failed to go through, the next hold would
    // be over before it began without a new one.
    consent.current = new AbortController();
    const proof = await prove(a, consent.current.signal);
    // The card says why.
    if (!(await answer(true, proof))) throw new Error('');
  }

  // With no buttons drawn, no second answer can start from here while the first is unsure. This
  // return has to stay below the hooks, which React needs in the same order on each render.
  if (isUnsure) return null;
  const expires = <Text style={styles.expires}>{verbatim(trf('Expires {when}', { when }))}</Text>;
  const subject = verbatim(shownText(toolLabel(a.tool)));
  // Money isn't held for while part of the request is hidden. A compact invoice with two hidden
  // lines gets the small buttons instead, and its Approve opens the whole request rather than
  // approving it.
  const isHeld = isMoneyApproval(a) && !onWhole;
  const isOff = sent !== null;
  // A function, because `press` comes from the `AnswerRow` it is drawn in. It ignores
  // `noBiometrics`, so a phone that can't confirm a payment can still refuse one.
  const deny = (press: Press) => (
    <Button
      kind={isHeld ? 'ghost' : 'secondary'}
      size={isHeld ? 'md' : 'sm'}
      title="Deny"
      accessibilityLabel={speak('Deny', subject)}
      busy={sent === 'no'}
      disabled={isOff}
      onPress={() => press(refuse)}
    />
  );
  if (isHeld) {
    return (
      <AnswerRow style={styles.money}>
        {(press) => (
          <>
            <HoldToApprove
              biometric={false}
              verifiesInside
              label={
                amount
                  ? verbatim(trf('Hold to approve {amount}', { amount: inOnePiece(shownText(amount)) }))
                  : 'Hold to approve'
              }
              prompt={confirmationOf(a)}
              disabled={isOff || noBiometrics !== null}
              onApproved={approveHeld}
            />
            {noBiometrics ? <Text style={styles.refusal}>{noBiometrics}</Text> : null}
            {deny(press)}
            {compact ? null : <View style={styles.centered}>{expires}</View>}
          </>
        )}
      </AnswerRow>
    );
  }
  return (
    <View style={styles.buttons}>
      {compact ? null : <View style={styles.when}>{expires}</View>}
      <AnswerRow style={styles.pair}>
        {(press) => (
          <>
            {deny(press)}
            <Button
              size="sm"
              title="Approve"
              accessibilityLabel={speak('Approve', subject)}
              busy={sent === 'yes'}
              disabled={isOff}
              onPress={() => press(onWhole ?? approve)}
            />
          </>
        )}
      </AnswerRow>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    money: { flexDirection: 'column', flexWrap: 'nowrap' },
    refusal: { ...type.small, textAlign: 'center', color: colors.warnText },
    centered: { alignItems: 'center' },
    buttons: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'flex-end',
      gap: space(2),
    },
    pair: { justifyContent: 'flex-end' },
    when: { flexGrow: 1 },
    expires: { ...type.caption, color: colors.textFaint },
  }),
);
