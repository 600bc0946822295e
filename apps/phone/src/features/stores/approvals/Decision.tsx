/*
 * Takes the user's yes or no to one store change and sends it. A press goes through answer to
 * giveAnswer, which is handed send as the work to do, and useAnswer brings the state of that
 * answer back to the buttons by the approval's id. A low-risk change is allowed with one press. A
 * high-risk one needs the second step and then a biometric check inside send, before decide is
 * called.
 */
import type { ShopifyApproval } from '@ruvo/protocol/stores/store-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { easeLayout } from '#/design/motion/ease-layout';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { forgetFailure, giveAnswer, useAnswer } from '#/features/approvals/answers';
import { confirmWithBiometrics } from '#/features/approvals/confirm-with-biometrics';
import { decide } from '#/features/stores/store-actions';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';
import { noBiometrics } from '#/platform/biometrics';
import { accountSignal } from '#/state/account/account-signal';
import { failureText } from '#/state/connection/friendly';
import type { Tell } from '#/state/connection/sure';

interface DecisionProps {
  approval: ShopifyApproval;
  /** As it is shown. */
  title: string;
  /**
   * Chooses the longer path: stacked buttons, a second step and the biometric check. When false,
   * none of the three applies.
   */
  high: boolean;
}

/**
 * Passed to giveAnswer to word a failure. The sentence is the fallback for an error that has no
 * better text.
 */
const whyNot = (error: unknown) => failureText(error, "Couldn't send your answer. Try again.");

/** One press allows a change. What is risky takes a second step, and the phone makes sure who allows it. */
export function Decision({ approval, title, high }: DecisionProps) {
  const { id } = approval;
  const { sent, isUnsure } = useAnswer(id);
  const [isSecondStep, setSecondStep] = useState(false);

  // Throwing is how a step reports failure to giveAnswer. The order matters: the check of the
  // person comes before decide, and the haptic comes after it, so the phone confirms only an
  // answer that went through.
  async function send(isYes: boolean, tell: Tell) {
    // Taken before the biometric prompt, which can stay open for long. Taken afterwards, it would
    // belong to whichever account is current by then, and the test below would miss a switch.
    const account = accountSignal();
    // A denial skips the prompt even at high risk, since it lets nothing happen.
    if (isYes && high) {
      const owner = await confirmWithBiometrics(trf('Approve: {title}', { title }));
      if (!owner.ok) throw new Error(owner.message);
      // The account that pressed the button is no longer the active one, so nothing is sent in its
      // name and no error is raised.
      if (account.aborted) return;
    }
    await decide(approval, isYes, tell);
    void (isYes ? haptic.success() : haptic.warn());
  }
  const answer = (isYes: boolean) => void giveAnswer(id, isYes, (tell) => send(isYes, tell), whyNot);
  // Used in both directions. An earlier failure is dropped, so that it doesn't stand beside a step
  // it has nothing to do with.
  const turnTo = (second: boolean) => {
    easeLayout();
    forgetFailure(id);
    setSecondStep(second);
  };

  // Has to stay below the hooks, which must run in the same order on each render.
  if (isUnsure) return null;
  // Any answer under way disables all buttons, while only the pressed one is busy. With sent at
  // 'yes', Approve is busy and Deny is merely off.
  const isOff = sent !== null;
  return (
    <View style={styles.decision}>
      {isSecondStep ? (
        <>
          <Text role="heading" aria-level={4} style={type.heading}>
            Confirm this high-risk change
          </Text>
          <Text style={type.small}>
            {verbatim(
              trf("You are about to allow: {title}. You will be asked to confirm it's you.", {
                title: inOnePiece(title),
              }),
            )}
          </Text>
        </>
      ) : null}
      {/* The buttons of the second step have just come as well. */}
      <AnswerRow key={String(isSecondStep)} style={high ? styles.stack : styles.pair}>
        {(press) => {
          // Built once for both layouts of the first step, which place it differently: below the
          // approval when high, before it otherwise.
          const deny = (
            <Button
              kind="secondary"
              size={high ? 'md' : 'sm'}
              title="Deny"
              busy={sent === 'no'}
              disabled={isOff}
              onPress={() => press(() => answer(false))}
            />
          );
          // There is no Deny here. Whoever changes their mind goes back to the first step and
          // finds it there.
          if (isSecondStep) {
            return (
              <>
                <Button
                  kind="danger"
                  size="md"
                  title="Confirm it's you"
                  busy={sent === 'yes'}
                  disabled={isOff}
                  onPress={() => press(() => answer(true))}
                />
                <Button
                  kind="secondary"
                  size="md"
                  title="Go back"
                  disabled={isOff}
                  onPress={() => press(() => turnTo(false))}
                />
              </>
            );
          }
          // Without biometrics the way to the second step is closed and the reason is shown below
          // the row, but Deny keeps working.
          return high ? (
            <>
              <Button
                kind="danger"
                size="md"
                title="Review and approve"
                disabled={isOff || noBiometrics !== null}
                onPress={() => press(() => turnTo(true))}
              />
              {deny}
            </>
          ) : (
            <>
              {deny}
              <Button
                size="sm"
                title="Approve"
                busy={sent === 'yes'}
                disabled={isOff}
                onPress={() => press(() => answer(true))}
              />
            </>
          );
        }}
      </AnswerRow>
      {high && noBiometrics ? <Text style={type.small}>{noBiometrics}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  decision: { gap: space(2) },
  stack: { flexDirection: 'column', flexWrap: 'nowrap' },
  pair: { justifyContent: 'flex-end' },
});
