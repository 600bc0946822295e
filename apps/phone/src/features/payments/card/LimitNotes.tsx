/*
 * Warns when a payment goes over its user's spending limits, by one of two ways. Where a verdict
 * on the limits is given, its excess is put into words beside a link to the settings. Where the
 * verdict is undefined, a warning is worked out on the phone from the stored settings and
 * payments.
 */
import { capWarning } from '@ruvo/client/payments/spending';
import type { Payment } from '@ruvo/protocol/payments/payment';
import type { OverLimit } from '@ruvo/protocol/payments/payment-limits';
import { router } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Glyph } from '#/design/icons/Glyph';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { LinkText } from '#/design/work-kit/LinkText';
import { BesideLine } from '#/features/approvals/BesideLine';
import { overLimitText } from '#/features/payments/limit-words';
import { localWords, sayOfPayment } from '#/features/payments/local-words';
import { shownMoney } from '#/i18n/money';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { refreshMe } from '#/state/lifecycle/account-loads';

interface LimitNotesProps {
  p: Payment;
  /**
   * Null and undefined differ: null is a verdict that no limit is exceeded and shows nothing,
   * undefined means there is no verdict and leads to the estimate.
   */
  overLimit: OverLimit | null | undefined;
}

/** What a payment does to its user's spending limits. */
export function LimitNotes({ p, overLimit }: LimitNotesProps) {
  if (overLimit === undefined) return <Estimate p={p} />;
  // A payment with a cap is described by the cap's amount and currency, not by its own.
  const { amountMinor, currency } = p.cap ?? p;
  const text = overLimit && overLimitText(overLimit, shownMoney(amountMinor, currency));
  // The Live element stays mounted while there is no text, and its absolute position then keeps it
  // from taking up room or a gap between its neighbours.
  return <Live style={!text && { position: 'absolute' }}>{text ? <Above text={text} /> : null}</Live>;
}

/**
 * Mounted only while there is an excess to tell of, so the refresh below runs once each time the
 * warning appears and not for payments within the limits.
 */
function Above({ text }: { text: string }) {
  // They may have been changed on another device.
  useEffect(() => void refreshMe(), []);
  return (
    <View style={styles.box}>
      <BesideLine>
        <Glyph name="shield" size={16} color={colors.warnText} />
      </BesideLine>
      <View style={styles.texts}>
        <Text style={styles.text}>{verbatim(text)}</Text>
        <View style={styles.link}>
          <LinkText onPress={changeLimits}>{verbatim(localWords('changeLimits'))}</LinkText>
        </View>
      </View>
    </View>
  );
}

/** Each visit leads there anew. */
const changeLimits = () =>
  router.navigate({
    pathname: '/settings/[section]',
    params: { section: 'approvals', focus: 'limits', at: String(clock.now()) },
  });

/** For servers that don't judge the limits themselves. */
function Estimate({ p }: { p: Payment }) {
  // Reckoned at the server's time instead of the phone's own clock, and from the payments in the
  // store, so it can only count those that are loaded.
  const warning = useStore(({ settings, payments }) =>
    capWarning(p, settings, payments, ostrel.serverTime.now(), sayOfPayment, shownMoney),
  );
  return warning ? <Text style={styles.warning}>{verbatim(warning)}</Text> : null;
}

const styles = themed(() =>
  StyleSheet.create({
    box: {
      flexDirection: 'row',
      gap: space(2),
      padding: space(3),
      borderRadius: radius.field,
      backgroundColor: colors.warnSoft,
    },
    texts: { flex: 1, alignItems: 'flex-start' },
    text: { ...type.small, color: colors.text },
    // The link keeps room before it.
    link: { marginStart: -space(2) },
    warning: { ...type.small, color: colors.warnText },
  }),
);
