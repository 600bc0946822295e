import { isMoneyApproval, toolLabel } from '@ruvo/client/organization/approval-words';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { HoldToApprove } from '#/features/approvals/HoldToApprove';
import { useStill } from '#/features/approvals/useStill';
import { getWork, keepInSight } from '#/features/work/work-store';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';
import { noBiometrics } from '#/platform/biometrics';
import { approveMoney, confirmationOf, decide } from './decide';

interface DecisionsProps {
  a: WorkApproval;
  amount: string | null;
  compact: boolean;
  /** Until then it can be decided. */
  when: string;
  /** Why the last answer came to nothing, or null when another begins. */
  onFailure: (message: string | null) => void;
}

/** Money is approved by holding and the phone's own check, everything else by a press. */
export function Decisions({ a, amount, compact, when, onFailure }: DecisionsProps) {
  const [doing, setDoing] = useState<'approve' | 'deny' | null>(null);
  const place = useRef<View>(null);
  const { isStill, ifStill } = useStill(place);

  /** Ends with the question, and with a no: a finger that comes later approves nothing. */
  const consent = useRef(new AbortController());
  useEffect(() => () => consent.current.abort(), []);

  const press = (approve: boolean) =>
    ifStill(async () => {
      if (doing) return;
      setDoing(approve ? 'approve' : 'deny');
      onFailure(null);
      if (!approve) consent.current.abort();
      await keepInSight(a.id, () => decide(a, approve)).catch((error: Error) => onFailure(error.message));
      setDoing(null);
    });

  async function approveHeld() {
    onFailure(null);
    consent.current = new AbortController();
    const { signal } = consent.current;
    try {
      await keepInSight(a.id, () => approveMoney(a, signal));
    } catch (error) {
      // The button says why, unless it goes: somebody else has decided.
      if (getWork().decided[a.id]) onFailure((error as Error).message);
      throw error;
    }
  }

  const expires = <Text style={styles.expires}>{verbatim(trf('Expires {when}', { when }))}</Text>;
  const subject = verbatim(shownText(toolLabel(a.tool)));
  const isOff = doing !== null || !isStill;
  const deny = (
    <Button
      kind={isMoneyApproval(a) ? 'ghost' : 'secondary'}
      size={isMoneyApproval(a) ? 'md' : 'sm'}
      title="Deny"
      accessibilityLabel={speak('Deny', subject)}
      busy={doing === 'deny'}
      disabled={isOff}
      onPress={() => press(false)}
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
              ? verbatim(trf('Hold to approve {amount}', { amount: inOnePiece(shownText(amount)) }))
              : 'Hold to approve'
          }
          prompt={confirmationOf(a)}
          disabled={isOff || noBiometrics !== null}
          onApproved={approveHeld}
        />
        {noBiometrics ? <Text style={styles.refusal}>{noBiometrics}</Text> : null}
        {deny}
        {compact ? null : <View style={styles.centered}>{expires}</View>}
      </View>
    );
  }
  return (
    <View ref={place} style={styles.buttons}>
      {compact ? null : <View style={styles.when}>{expires}</View>}
      <View style={styles.pair}>
        {deny}
        <Button
          size="sm"
          title="Approve"
          accessibilityLabel={speak('Approve', subject)}
          busy={doing === 'approve'}
          disabled={isOff}
          onPress={() => press(true)}
        />
      </View>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    money: { gap: space(2) },
    refusal: { ...type.small, textAlign: 'center', color: colors.warnText },
    centered: { alignItems: 'center' },
    buttons: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'flex-end',
      gap: space(2),
    },
    pair: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space(2) },
    when: { flexGrow: 1 },
    expires: { ...type.caption, color: colors.textFaint },
  }),
);
