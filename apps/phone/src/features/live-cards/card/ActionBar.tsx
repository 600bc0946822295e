/*
 * Lays out a card's actions in a wrapping row, ordered by weight, and gives each either a tap
 * button or a control that must be held. Both kinds take the function that sends a press, and the
 * lock that disables them, from the card's scope through useCard, so the bar itself needs only the
 * list of actions. A held action is drawn from what asShown makes of it, and a press that isn't
 * accepted is turned into an error for the hold control.
 */
import type { CardAction } from '@ruvo/protocol/live-cards/card-spec';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallow } from 'zustand/shallow';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { endBase } from '#/design/text/text-base';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { asShown } from '#/features/approvals/as-shown';
import { HoldToApprove } from '#/features/approvals/HoldToApprove';
import { useAttempt } from '#/features/approvals/useAttempt';
import { look } from '#/features/live-cards/nodes/card-look';
import { lt } from '#/i18n/live-texts';
import { useCard } from './card-scope';

interface ActionBarProps {
  /**
   * Compared entry by entry, so a new array with the same action objects doesn't draw the bar
   * again. It is copied before sorting, because sort works in place and the list belongs to the
   * caller.
   */
  actions: readonly CardAction[];
}

/** The buttons of a card. Those that weigh more stand nearer to the end. */
export const ActionBar = memo(
  ({ actions }: ActionBarProps) => (
    <View style={styles.bar}>
      {[...actions]
        .sort((a, b) => weightOf(a) - weightOf(b))
        .map((action) =>
          action.hold ? (
            <HeldAction key={action.id} action={action} />
          ) : (
            <TapAction key={action.id} action={action} />
          ),
        )}
    </View>
  ),
  (before, { actions }) => shallow(before.actions, actions),
);

/**
 * A hold weighs 3 whatever its style. Otherwise the index plus one counts: destructive is 0 + 1 =
 * 1, primary 1 + 1 = 2, and secondary or no style -1 + 1 = 0. Actions of equal weight keep the
 * order the card gave them, since sort is stable.
 */
function weightOf({ hold, style }: CardAction): number {
  if (hold) return 3;
  return ['destructive', 'primary'].indexOf(style ?? '') + 1;
}

const KINDS = { primary: 'primary', destructive: 'danger', secondary: 'ghost' } as const;

function TapAction({ action }: { action: CardAction }) {
  // `locked` disables every button of the card, while `pressed` marks as busy only the one whose
  // id it carries.
  const { act, locked, pressed } = useCard();
  const { id, label, style = 'secondary', disabled } = action;
  return (
    <Button
      size="md"
      kind={KINDS[style]}
      title={verbatim(label)}
      busy={pressed?.actionId === id}
      disabled={locked || Boolean(disabled)}
      onPress={() => act(action)}
      style={style === 'secondary' && styles.quiet}
    />
  );
}

function HeldAction({ action }: { action: CardAction }) {
  const { version, act, locked, waiting } = useCard();
  // Part of the control's key below, so a changed value makes React mount a fresh control without
  // the state of the one before.
  const attempt = useAttempt(waiting);
  // These are the words people see. What `act` gets below is the action itself.
  const { label, consent, disabled } = asShown(action);
  return (
    <View style={styles.held}>
      {/* The control itself says it only to a screen reader. */}
      {consent && consent !== label ? (
        <Text aria-hidden style={[look.detail, endBase()]}>
          {verbatim(consent)}
        </Text>
      ) : null}
      <HoldToApprove
        // A hold is for the version with which it began, and ends with it.
        key={`${version} ${attempt}`}
        compact
        biometric={false}
        label={verbatim(label)}
        prompt={consent || label}
        phaseLabels={{ busy: verbatim(lt('waiting')), done: verbatim(lt('done')) }}
        disabled={locked || Boolean(disabled)}
        onApproved={() => {
          // Anything other than true becomes the message of a thrown error, so that a press that
          // wasn't sent doesn't end like an approved one.
          const sent = act(action);
          if (sent !== true) throw new Error(sent);
        }}
      />
    </View>
  );
}

/**
 * A consent text makes a held action taller than a button. Aligned to the end, the buttons stand
 * level with the hold control and not with the text above it.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'flex-end',
    gap: space(2),
  },
  held: { maxWidth: '100%', gap: space(1.5) },
  // Without a surface it needs less room around its title.
  quiet: { paddingHorizontal: space(2.5) },
});
