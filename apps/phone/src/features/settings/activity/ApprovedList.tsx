/*
 * Lists the answers given to approval requests today, each with its time and outcome, and offers a
 * way back to being asked. It keeps no state of its own: the digest comes in as `today`, the
 * parent runs both actions through the callbacks, and `doing` tells which one is under way. The
 * review mode is read from the account store, because the lower card depends on it as well as on
 * the digest.
 */
import type { DigestApproval } from '@ruvo/client/transcript/day-digest';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Pill, type Tone } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { BelowTexts } from '#/features/settings/BelowTexts';
import { trn } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import type { Today } from './load-today';
import { Nothing } from './Nothing';

interface ApprovedListProps {
  today: Today;
  /**
   * `clear` or `ask` while that action runs, null when idle. Any other value than null disables
   * both buttons, so the two can't overlap, but only the matching one looks busy.
   */
  doing: string | null;
  onClear: () => void;
  onAskAlways: () => void;
}

/**
 * Keyed by the digest's own union, so a choice added there fails to compile until it has a label
 * and a tone here.
 */
const CHOICES: Record<DigestApproval['choice'], { label: string; tone: Tone }> = {
  approved: { label: 'Approved once', tone: 'ok' },
  session: { label: 'Approved for this chat', tone: 'ok' },
  always: { label: 'Always allowed', tone: 'warn' },
  denied: { label: 'Denied', tone: 'dim' },
};

/**
 * An undefined locale means the device's own, which also decides between 12 and 24 hours.
 */
const timeOf = (ms: number) =>
  new Date(ms).toLocaleTimeString(undefined, { hour: 'numeric', minute: '2-digit' });

/** What was answered on this phone today, and the way back to being asked. */
export function ApprovedList({ today, doing, onClear, onAskAlways }: ApprovedListProps) {
  const { approvals, alwaysCount } = today;
  // Settings that haven't loaded count as asking, so the card below doesn't claim otherwise too
  // early.
  const asksAlways = useStore(({ settings }) => !settings || settings.reviewMode === 'manual');
  const clear = (
    <Button
      kind="ghost"
      size="sm"
      title="Clear¦record"
      busy={doing === 'clear'}
      disabled={doing !== null}
      onPress={onClear}
    />
  );
  // The lower card has two reasons to appear. With `alwaysCount` 2 it gives that number, whatever
  // the mode; with 0 and a mode other than `manual` it falls back to the general sentence; with 0
  // and `manual` it stays away.
  return (
    <>
      <SectionTitle right={approvals.length > 0 ? clear : undefined}>Actions you approved</SectionTitle>
      {approvals.length > 0 ? (
        <Card>
          {approvals.map(({ id, ts, summary, choice }) => (
            <Row
              key={id}
              icon={choice === 'denied' ? 'close-circle-outline' : 'checkmark-circle-outline'}
              title={verbatim(summary)}
              subtitle={verbatim(timeOf(ts))}
              pill={
                <BelowTexts>
                  <Pill lines={2} {...CHOICES[choice]} />
                </BelowTexts>
              }
            />
          ))}
        </Card>
      ) : (
        <Nothing text="No answers recorded on this phone today." />
      )}
      {alwaysCount > 0 || !asksAlways ? (
        <Card style={styles.card}>
          <Text style={type.small}>
            {alwaysCount > 0
              ? verbatim(
                  trn(
                    alwaysCount,
                    'one:{n} of these let Ruvo act without asking again.|other:{n} of these let Ruvo act without asking again.',
                  ),
                )
              : 'Ruvo is set to act without asking in some cases.'}
          </Text>
          <Button
            kind="secondary"
            size="md"
            icon="hand-left-outline"
            title="Ask me before every action"
            busy={doing === 'ask'}
            disabled={doing !== null}
            onPress={onAskAlways}
          />
        </Card>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ card: { gap: space(3), marginTop: space(3) } });
