/*
 * Asks for consent to one tool call and passes the answer back through the call's own `resolve`.
 * Holding, declining and closing all end in one function, which writes the answer to the log and
 * then settles the call, but only while the sheet is open. The countdown merely shows the time
 * left: at zero nothing here answers, as the handler that asked keeps its own time limit.
 */
import { every } from '@ruvo/client/clock';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Sheet } from '#/design/overlays/Sheet';
import { announce } from '#/design/text/announce';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { font, space, type } from '#/design/theme';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { asShown } from '#/features/approvals/as-shown';
import { CommandBox } from '#/features/approvals/CommandBox';
import { HoldToApprove } from '#/features/approvals/HoldToApprove';
import { LongText } from '#/features/approvals/LongText';
import { useSeen } from '#/features/approvals/useSeen';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { recordAnswer } from '#/state/account/approval-log';
import type { PhoneApproval } from '#/state/account/phone-approvals';

interface PhoneApprovalSheetProps {
  approval: PhoneApproval;
  /**
   * False once this call is no longer the first that waits. The sheet then stays mounted until it
   * has left the screen.
   */
  open: boolean;
  /**
   * The host holds back the next call's sheet until this is called.
   */
  onGone: () => void;
}

const TITLE = 'Ruvo wants to use your phone';

/** Asks whether the assistant may do something with this phone. Whoever closes it says no. */
export function PhoneApprovalSheet({ approval, open, onGone }: PhoneApprovalSheetProps) {
  const { callId, tool, summary, preview, args, biometric, deadline, resolve } = approval;
  const seconds = useSecondsUntil(deadline);
  const ifSeen = useSeen(callId);
  function answer(allowed: boolean) {
    // The sheet can still be touched while it slides away. Without this check a late press would
    // log and settle a call a second time.
    if (!open) return;
    recordAnswer(callId, preview, allowed);
    resolve(allowed);
  }
  const decline = () => answer(false);
  // The host keys the sheet by call id, so a second call with the same preview mounts afresh and
  // is announced too.
  useEffect(() => {
    announce(speak(TITLE, preview));
  }, [preview]);
  return (
    <Sheet
      uninvited
      open={open}
      onClose={() => ifSeen(decline)}
      onGone={onGone}
      title={TITLE}
      footer={
        <AnswerRow style={styles.answers}>
          {(press) => (
            <>
              <HoldToApprove
                label={biometric ? 'Hold + confirm to approve' : 'Hold to approve'}
                biometric={biometric}
                prompt={preview}
                disabled={!open}
                onApproved={() => answer(true)}
              />
              <Button kind="secondary" title="Decline" onPress={() => press(decline)} />
            </>
          )}
        </AnswerRow>
      }
    >
      <View style={styles.question}>
        <View style={styles.texts}>
          <LongText role="heading" aria-level={3} lines={8} maxScale={ROW_MAX_SCALE} style={type.heading}>
            {preview}
          </LongText>
          <Text style={type.small}>
            {summary}
            {verbatim(' · ')}
            <Text style={styles.tool}>{verbatim(tool)}</Text>
          </Text>
        </View>
        <CommandBox dim lines={8} command={shownText(JSON.stringify(asShown(args), null, 2))} />
        <Text role="timer" style={[type.small, styles.countdown]}>
          {verbatim(trf('Declines automatically in {seconds}s.', { seconds }))}
        </Text>
      </View>
    </Sheet>
  );
}

/**
 * Gives the seconds left as a whole number, rounded to the nearest and not below 0: 59,600 ms show
 * as 60, and 400 ms show as 0.
 */
function useSecondsUntil(deadline: number): number {
  // Works from the deadline at each tick instead of subtracting one, so late or skipped ticks
  // don't add up to a wrong number.
  const secondsLeft = () => Math.max(0, Math.round((deadline - clock.now()) / 1000));
  // React calls the function itself for the first value, so the first draw already shows the right
  // number.
  const [seconds, setSeconds] = useState(secondsLeft);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the deadline changes what is left.
  useEffect(() => every(clock, 1000, () => setSeconds(secondsLeft())), [deadline]);
  return seconds;
}

const styles = StyleSheet.create({
  question: { gap: space(3) },
  texts: { gap: space(1) },
  tool: { fontFamily: font.mono },
  countdown: { fontVariant: ['tabular-nums'] },
  answers: { flexDirection: 'column', flexWrap: 'nowrap' },
});
