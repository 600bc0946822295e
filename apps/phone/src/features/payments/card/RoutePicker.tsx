/*
 * Draws the ways to pay as a group of radio buttons, in the order in which the routes are given.
 * That order carries meaning: the first route is marked as preferred, whichever one is chosen. No
 * choice is kept here. A press hands the payment and the route's kind to chooseRoute, and the mark
 * moves once the parent passes the new kind back in.
 */
import type { Payment, PaymentMethod } from '@ruvo/protocol/payments/payment';
import type { PaymentRoute, RouteKind } from '@ruvo/protocol/payments/payment-routes';
import { routeOptionText } from '@ruvo/protocol/payments/payment-words';
import { Platform, StyleSheet, View } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { Pill } from '#/design/status/Pill';
import { OWN_COLORS } from '#/design/styles';
import { breakable } from '#/design/text/breakable';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { borderW, colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { chooseRoute } from '#/features/payments/payment-work';
import { ROUTE_ICONS } from '#/features/payments/route-icons';
import { inOnePiece } from '#/i18n/in-one-piece';
import { tr } from '#/i18n/lookup';

interface RoutePickerProps {
  p: Payment;
  routes: PaymentRoute[];
  /**
   * The kind of the chosen route. With null no button is checked, and the first one takes the
   * keyboard's focus.
   */
  kind: RouteKind | null;
  /** Would pay on the route that takes one. */
  card: PaymentMethod | null;
}

export const RoutePicker = ({ p, routes, kind, card }: RoutePickerProps) => (
  <View role="radiogroup" aria-label={textOf('How to pay')} style={styles.group}>
    {routes.map((route, index) => {
      // Routes are told apart by kind alone, here and in React's key, so a kind may occur only
      // once in the list.
      const isChosen = route.kind === kind;
      const isFirst = index === 0;
      // The label is translated first and handed over in a copy of the route, which itself stays
      // as it was. Screen readers get the finished text as it is; only the visible one goes
      // through breakable.
      const text = routeOptionText({ ...route, label: inOnePiece(tr(route.label)) }, card);
      // On the web a radio group is a single stop for the Tab key. Of three routes with kind null,
      // the first is the stop and the other two get a tabIndex of -1; with the second chosen, only
      // the second is the stop. This relies on a kind that isn't null being among the routes.
      const stops = isChosen || (!kind && isFirst);
      return (
        <Target
          key={route.kind}
          role="radio"
          label={verbatim(text)}
          hint={isFirst ? 'Your preferred way to pay' : undefined}
          selected={isChosen}
          checked={isChosen}
          tabIndex={Platform.OS === 'web' && !stops ? -1 : undefined}
          onPress={() => {
            tap();
            chooseRoute(p, route.kind);
          }}
          style={({ pressed }) => [
            styles.route,
            !isFirst && styles.lineAbove,
            pressed && { backgroundColor: colors.hover },
          ]}
        >
          <View style={[styles.mark, isChosen && styles.chosen]}>
            {isChosen ? <View style={styles.dot} /> : null}
          </View>
          <Icon name={ROUTE_ICONS[route.kind]} size={18} color={isChosen ? colors.text : colors.textDim} />
          <View style={styles.texts}>
            <Text style={[type.ui, styles.text, !isChosen && { color: colors.textDim }]}>
              {verbatim(breakable(text))}
            </Text>
            {isFirst ? <Pill label="Preferred" /> : null}
          </View>
        </Target>
      );
    })}
  </View>
);

/**
 * The mark is 18 wide with a border of 1.5 on each side, which leaves 15 inside; the dot of 9 sits
 * in the middle with 3 around it. Both radii are half the width, so a change of size has to change
 * the radius too. The line between routes belongs to the lower one, as the group's own border
 * already closes the top.
 */
const styles = themed(() =>
  StyleSheet.create({
    group: {
      borderWidth: borderW,
      borderColor: colors.border,
      borderRadius: radius.md,
    },
    route: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2.5),
      minHeight: MIN_HIT,
      paddingVertical: space(2.5),
      paddingHorizontal: space(3),
      // The ring of the keyboard's focus stays within the group.
      outlineOffset: -2,
    },
    lineAbove: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    mark: {
      width: 18,
      height: 18,
      borderRadius: 9,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 1.5,
      borderColor: colors.placeholder,
      ...OWN_COLORS,
    },
    chosen: { borderColor: colors.fill },
    dot: { width: 9, height: 9, borderRadius: 4.5, backgroundColor: colors.fill },
    texts: {
      flex: 1,
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: space(2),
      rowGap: space(1),
    },
    text: { flexShrink: 1, minWidth: 0 },
  }),
);
