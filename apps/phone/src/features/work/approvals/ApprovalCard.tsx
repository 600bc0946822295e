/*
 * Draws one request as a card: what is asked, by whom, how risky it is and what the tool would be
 * given, and below that how it can be answered or how it ended. Everything is worked out before
 * the markup, so the spoken description and the visible parts draw on the same rows, chips and
 * amount. An outcome beats expiry, and expiry beats the buttons, so just one of the three has its
 * place on a card. In a compact card that can be opened, the upper part is one large button;
 * otherwise the same content stands there by itself.
 */
import { ago, until } from '@ruvo/client/organization/ages';
import {
  decisionSentence,
  isMoneyApproval,
  outcomeOf,
  previewRows,
  requesterLine,
  riskChips,
  riskLevel,
  shortPreview,
  toolLabel,
} from '@ruvo/client/organization/approval-words';
import { amountText } from '@ruvo/client/organization/money-words';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Press } from '#/design/buttons/Press';
import type { IconName } from '#/design/icons/Icon';
import { easeLayout } from '#/design/motion/ease-layout';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { Chip } from '#/design/work-kit/Chip';
import { AnswerNote } from '#/features/approvals/AnswerNote';
import { ApprovalOutcomeRow } from '#/features/approvals/ApprovalOutcomeRow';
import { ApprovalRiskBanner } from '#/features/approvals/ApprovalRiskBanner';
import { asShown } from '#/features/approvals/as-shown';
import { LongText } from '#/features/approvals/LongText';
import { joined, named } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { shownMoney } from '#/i18n/money';
import { say } from '#/i18n/say';
import { useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { approvalKey } from './approval-key';
import { Decisions } from './Decisions';
import { Preview } from './Preview';

interface ApprovalCardProps {
  a: WorkApproval;
  /**
   * Shortens the preview, keeps three chips instead of five, and leaves out the reason and the
   * Details button. The card can be pressed only if `onOpen` is given as well.
   */
  compact?: boolean;
  /** Opens the request, when the card is compact. */
  onOpen?: () => void;
}

/**
 * Stands in when a tainted request names no reasons.
 */
const TAINTED = 'This run read content from outside your company, so check it before approving.';

/** What a teammate, or the assistant, asks a member of the organization to allow. */
export function ApprovalCard({ a, compact = false, onOpen }: ApprovalCardProps) {
  const userId = useStore((state) => state.user?.id ?? null);
  const [isOpen, setOpen] = useState(false);
  const amount = amountText(a, shownMoney);
  const level = riskLevel(a.risk.score);
  const label = verbatim(shownText(toolLabel(a.tool)));
  const short = compact ? shortPreview(a.argsPreview) : undefined;
  const rows = short?.rows ?? previewRows(a.argsPreview);
  // Must stay undefined for a full card, not become 0: `Preview` folds long values when it is
  // undefined, and takes any number, 0 included, as the sign of a short preview whose values are
  // plain text.
  const hidden = short?.hidden;
  const outcome = outcomeOf(a);
  // The deadline is compared with the server's time, not with the phone's clock. It is read once
  // per render, so the age, the expiry and the time left agree with each other.
  const now = ostrel.serverTime.now();
  // A request that is still pending counts as expired once its time has passed, without waiting
  // for the server to change the status. A date that can't be parsed gives NaN, which is never
  // less than `now`, so then the status alone decides.
  const isExpired = !outcome && (a.status === 'expired' || Date.parse(a.expiresAt) < now);
  const reasons = a.taintReasons?.join(' · ');
  // Two reasons are shown as one line with a dot between them. An empty list joins to nothing and
  // falls back to the general sentence, just as a missing one does.
  const taint = reasons ? verbatim(shownText(reasons)) : TAINTED;
  const requester = joined(requesterLine(asShown(a), userId, say), ago(a.createdAt, now, say));
  const chips = riskChips(a.risk).slice(0, compact ? 3 : 5);
  // Built once for both places it can stand in. A decided request leaves its preview out here; on
  // a full card it returns under Details, with the tool's raw name as an extra row.
  const about = (
    <>
      <CardHead
        icon={iconOf(a)}
        title={label}
        subtitle={verbatim(requester)}
        lines={0}
        right={amount ? <Amount text={shownText(amount)} /> : undefined}
      />
      {a.tainted ? (
        <ApprovalRiskBanner
          tone="warning"
          title="Read outside content"
          body={taint}
          accessibilityLabel={speak('Read outside content', TAINTED)}
        />
      ) : null}
      <View style={styles.chips}>
        <Chip {...level} />
        {chips.map((chip) => (
          <Chip key={chip.key} label={chip.label} tone={chip.tone} />
        ))}
      </View>
      {a.reason && !compact ? (
        <LongText lines={4} style={type.small}>
          {shownText(a.reason)}
        </LongText>
      ) : null}
      {outcome ? null : <Preview rows={rows} hidden={hidden} />}
    </>
  );
  // The outcome and the buttons stand beside the pressable part, not inside it, so pressing Deny
  // or Approve isn't also a press on the card.
  return (
    <Card style={styles.card}>
      {compact && onOpen ? (
        <Press
          scale={0.99}
          accessibilityLabel={speak(label, level.label, 'Open')}
          // Whoever can't see the card must hear what they would allow.
          value={speak(
            amount && verbatim(shownText(amount)),
            verbatim(requester),
            a.tainted && speak('Read outside content', taint),
            ...chips.map((chip) => chip.label),
            ...rows.map(({ k, v }) => verbatim(named(shownText(k), shownText(v)))),
            hidden ? verbatim(trf('+{count} more', { count: hidden })) : null,
          )}
          onPress={onOpen}
          style={styles.about}
        >
          {about}
        </Press>
      ) : (
        about
      )}
      {outcome ? (
        <ApprovalOutcomeRow
          kind={outcome}
          label={verbatim(decisionSentence(asShown(a), outcome, say, shownMoney))}
        />
      ) : null}
      {isExpired ? <ApprovalOutcomeRow kind="expired" label="Expired" /> : null}
      {outcome || isExpired ? null : (
        <Decisions
          // An answer is for what the card showed when it began.
          key={approvalKey(a)}
          a={a}
          amount={amount}
          compact={compact}
          onWhole={hidden ? onOpen : undefined}
          when={until(a.expiresAt, now, say) || tr('soon')}
        />
      )}
      <AnswerNote id={a.id} />
      {outcome && !compact ? (
        <Button
          kind="ghost"
          size="sm"
          title="Details"
          icon={isOpen ? 'chevron-up' : 'chevron-down'}
          expanded={isOpen}
          onPress={() => {
            // Comes before the state changes, so the animation is set up by the time the card is
            // laid out with its new height.
            easeLayout();
            setOpen(!isOpen);
          }}
          style={styles.details}
        />
      ) : null}
      {outcome && isOpen ? <Preview rows={[...rows, { k: tr('Tool'), v: a.tool }]} /> : null}
    </Card>
  );
}

/**
 * The first match wins, so the order counts: money comes before anything the tool's name says, and
 * a name with both "mail" and "post" in it gets the envelope. The names are matched by their parts
 * and by case, and whatever matches nothing gets the flash.
 */
function iconOf(a: WorkApproval): IconName {
  if (isMoneyApproval(a)) return 'cash-outline';
  if (a.tool.includes('mail')) return 'mail-outline';
  return /slack|post/.test(a.tool) ? 'chatbubble-ellipses-outline' : 'flash-outline';
}

/**
 * Expects text that has already been through `shownText`. The label puts the word for "Amount"
 * before the figure, because a bare number read aloud doesn't say what it is.
 */
const Amount = ({ text }: { text: string }) => (
  <Text aria-label={`${tr('Amount')} ${text}`} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.amount}>
    {verbatim(text)}
  </Text>
);

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3) },
    about: { gap: space(3), borderRadius: radius.sm },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
    details: { alignSelf: 'flex-start', marginStart: -space(3) },
    amount: {
      fontSize: size.h3,
      fontWeight: weight.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
  }),
);
