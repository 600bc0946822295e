import { decideFailure } from '@ruvo/client/stores/store-approvals';
import type { ShopifyApproval } from '@ruvo/protocol/stores/store-records';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { easeLayout } from '#/design/motion/ease-layout';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { confirmWithBiometrics } from '#/features/approvals/confirm-with-biometrics';
import { decideApproval } from '#/features/stores/stores-state';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';
import { noBiometrics } from '#/platform/biometrics';
import { useDoing } from '#/state/useDoing';

interface DecisionProps {
  /** As it is shown. */
  approval: ShopifyApproval;
  high: boolean;
}

/** One press allows a change. What is risky takes a second step, and the phone makes sure who allows it. */
export function Decision({ approval: { id, title }, high }: DecisionProps) {
  const { doing, error, setError, run } = useDoing<'approve' | 'deny'>();
  const [isSecondStep, setSecondStep] = useState(false);
  const isShown = useRef(true);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  async function decide(approve: boolean) {
    if (approve && high) {
      const answer = await confirmWithBiometrics(trf('Approve: {title}', { title }));
      if (!answer.ok) throw new Error(answer.message);
      // The question has changed, or is over.
      if (!isShown.current) return;
    }
    try {
      await decideApproval(id, approve);
    } catch (failure) {
      const known = decideFailure(failure);
      throw known ? new Error(known) : failure;
    }
    void (approve ? haptic.success() : haptic.warn());
  }
  const answer = (approve: boolean) =>
    void run(approve ? 'approve' : 'deny', () => decide(approve), "Couldn't send your answer. Try again.");
  const turnTo = (second: boolean) => {
    easeLayout();
    setError(null);
    setSecondStep(second);
  };

  const isOff = doing !== null;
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
          const deny = (
            <Button
              kind="secondary"
              size={high ? 'md' : 'sm'}
              title="Deny"
              busy={doing === 'deny'}
              disabled={isOff}
              onPress={() => press(() => answer(false))}
            />
          );
          if (isSecondStep) {
            return (
              <>
                <Button
                  kind="danger"
                  size="md"
                  title="Confirm it's you"
                  busy={doing === 'approve'}
                  disabled={isOff}
                  onPress={() => press(() => answer(true))}
                />
                <Button
                  kind="secondary"
                  size="md"
                  title="Go back"
                  disabled={isOff}
                  onPress={() => turnTo(false)}
                />
              </>
            );
          }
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
                busy={doing === 'approve'}
                disabled={isOff}
                onPress={() => press(() => answer(true))}
              />
            </>
          );
        }}
      </AnswerRow>
      {high && noBiometrics ? <Text style={type.small}>{noBiometrics}</Text> : null}
      <ErrorText>{error}</ErrorText>
    </View>
  );
}

const styles = StyleSheet.create({
  decision: { gap: space(2) },
  stack: { flexDirection: 'column', flexWrap: 'nowrap' },
  pair: { justifyContent: 'flex-end' },
});
