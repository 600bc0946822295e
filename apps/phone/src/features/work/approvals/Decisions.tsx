import { isMoneyApproval } from '@ruvo/client/organization/approval-words';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { ErrorText } from '#/design/work-kit/ErrorText';
import { HoldToApprove } from '#/features/approvals/HoldToApprove';
import { useStill } from '#/features/approvals/useStill';
import { trf } from '#/i18n/lookup';
import { noBiometrics } from '#/platform/biometrics';
import { approveMoney, confirmationOf, decide } from './decide';

interface DecisionsProps {
  a: WorkApproval;
  amount: string | null;
  compact: boolean;
  /** Until then it can be decided. */
  when: string;
}

/** Money is approved by holding and the phone's own check, everything else by a press. */
export function Decisions({ a, amount, compact, when }: DecisionsProps) {
  const [doing, setDoing] = useState<'approve' | 'deny' | null>(null);
  const [error, setError] = useState<string | null>(null);
  const place = useRef<View>(null);
  const { isStill, ifStill } = useStill(place);

  const answer = (approve: boolean) =>
    ifStill(async () => {
      if (doing) return;
      setDoing(approve ? 'approve' : 'deny');
      setError(null);
      await decide(a, approve).catch((failure: Error) => setError(failure.message));
      setDoing(null);
    });

  const expires = <Text style={styles.expires}>{verbatim(trf('Expires {when}', { when }))}</Text>;
  const isOff = doing !== null || !isStill;
  const deny = (
    <Button
      kind={isMoneyApproval(a) ? 'ghost' : 'secondary'}
      size={isMoneyApproval(a) ? 'md' : 'sm'}
      title="Deny"
      busy={doing === 'deny'}
      disabled={isOff}
      onPress={() => answer(false)}
    />
  );
  if (isMoneyApproval(a)) {
    return (
      <View ref={place} style={styles.money}>
        <HoldToApprove
          biometric={false}
          verifiesInside
          label={
            amount
              ? verbatim(trf('Hold to approve {amount}', { amount: shownText(amount) }))
              : 'Hold to approve'
          }
          prompt={confirmationOf(a)}
          disabled={isOff || noBiometrics !== null}
          onApproved={() => approveMoney(a)}
        />
        {deny}
        <ErrorText>{error ?? noBiometrics}</ErrorText>
        {compact ? null : <View style={styles.centered}>{expires}</View>}
      </View>
    );
  }
  return (
    <View ref={place}>
      <View style={styles.buttons}>
        {compact ? null : <View style={styles.when}>{expires}</View>}
        {deny}
        <Button
          size="sm"
          title="Approve"
          busy={doing === 'approve'}
          disabled={isOff}
          onPress={() => answer(true)}
        />
      </View>
      <ErrorText>{error}</ErrorText>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    money: { gap: space(2) },
    centered: { alignItems: 'center' },
    buttons: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'flex-end',
      gap: space(2),
    },
    when: { flexGrow: 1 },
    expires: { ...type.caption, color: colors.textFaint },
  }),
);
