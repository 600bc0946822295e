/*
 * Presents one store change for approval: its risk, who asks, what and why, and then either the
 * outcome or the buttons to decide. Two forms of the approval run side by side. The one from
 * asShown feeds the texts, while the given one goes to Decision and supplies the ids and the key.
 * approvalView derives the risk, outcome and time left from now, so the card turns from question
 * to result without state of its own.
 */
import { approvalView } from '@ruvo/client/stores/store-approvals';
import type { ShopifyApproval } from '@ruvo/protocol/stores/store-records';
import { StyleSheet, View } from 'react-native';
import { IconTile } from '#/design/icons/IconTile';
import { breakable } from '#/design/text/breakable';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { AnswerNote } from '#/features/approvals/AnswerNote';
import { ApprovalCardFrame } from '#/features/approvals/ApprovalCardFrame';
import { ApprovalOutcomeRow } from '#/features/approvals/ApprovalOutcomeRow';
import { ApprovalRiskBanner } from '#/features/approvals/ApprovalRiskBanner';
import { asShown } from '#/features/approvals/as-shown';
import { LongText } from '#/features/approvals/LongText';
import { Points } from '#/features/stores/Points';
import { questionOf } from '#/features/stores/store-actions';
import { inOwnDigits } from '#/i18n/digits';
import { withUnits } from '#/i18n/duration-text';
import { trf } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { Decision } from './Decision';

interface ShopifyApprovalCardProps {
  approval: ShopifyApproval;
  /**
   * Passed in by the list, so that all its cards judge expiry by the same moment.
   */
  now: number;
}

/**
 * Matches the exact outcome words of approvalView. Any other outcome, 'Expired' among them, is not
 * found here and falls back to the 'expired' kind.
 */
const OUTCOMES = new Map([
  ['Approved', 'approved'],
  ['Denied', 'denied'],
] as const);

/** A change that the assistant or a coding agent wants to make in a store. */
export function ShopifyApprovalCard({ approval: given, now }: ShopifyApprovalCardProps) {
  // The given approval must stay at hand: what is answered should be the record itself, not its
  // form for display.
  const approval = asShown(given);
  const { title, shop, reason, details } = approval;
  // The empty string only satisfies the template. Without a reason the quote isn't rendered.
  const quoted = trf('“{text}”', { text: reason ?? '' });
  // An outcome replaces Decision altogether, so a settled change has no buttons. While there is
  // none, Decision is keyed by questionOf(given): a different question mounts it afresh, and a
  // second step opened for the earlier one doesn't carry over. AnswerNote stands outside that
  // choice and stays in both cases.
  const { high, left, outcome, clientLine, a11y } = approvalView(approval, now, say);
  return (
    <ApprovalCardFrame accessibilityLabel={verbatim(a11y)} dimmed={outcome === 'Expired'} style={styles.card}>
      {high ? (
        <ApprovalRiskBanner
          tone="danger"
          title="High risk"
          body="This can move money, delete records or change many items at once. Some of it can't be undone."
        />
      ) : null}
      <View style={styles.head}>
        <IconTile
          icon={high ? 'cash-outline' : 'storefront-outline'}
          color={high ? colors.dangerText : colors.text}
        />
        <View style={styles.texts}>
          <Text style={type.small}>{verbatim(clientLine)}</Text>
          <LongText role="heading" aria-level={3} lines={6} style={type.heading}>
            {title}
          </LongText>
          <Text style={type.small}>{verbatim(breakable(shop))}</Text>
        </View>
      </View>
      {reason ? (
        <LongText lines={6} style={type.small}>
          {quoted}
        </LongText>
      ) : null}
      <Points>{details}</Points>
      {outcome ? (
        <ApprovalOutcomeRow kind={OUTCOMES.get(outcome as 'Approved') ?? 'expired'} label={outcome} />
      ) : (
        <Decision key={questionOf(given)} approval={given} title={title} high={high} />
      )}
      <AnswerNote id={given.id} />
      {left ? (
        <Text style={styles.left}>
          {verbatim(trf('Expires in {time}', { time: inOwnDigits(withUnits(left)) }))}
        </Text>
      ) : null}
    </ApprovalCardFrame>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3), marginBottom: 0 },
    head: { flexDirection: 'row', gap: space(3) },
    texts: { flex: 1, gap: space(0.5) },
    left: { ...type.caption, color: colors.textFaint, textAlign: 'center' },
  }),
);
