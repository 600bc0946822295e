/*
 * Shows the ways to pay as a ranked list with buttons that move each one up or down. It keeps no
 * order of its own: a press goes from the row to the card, moveRoute works out the new order, and
 * onChange hands it to the parent. The rows move only when the parent passes that order back in.
 */
import { moveRoute } from '@ruvo/client/payments/route-order';
import { ROUTE_NAMES, type RouteKind, type RouteOrder } from '@ruvo/protocol/payments/payment-routes';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { IconButton } from '#/design/buttons/IconButton';
import { IconTile } from '#/design/icons/IconTile';
import { RESIZING } from '#/design/motion/resizing';
import { Card, Separator } from '#/design/surfaces/Card';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { CHROME_MAX_SCALE, ROW_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr } from '#/i18n/lookup';
import { sayOfPayment } from './local-words';
import { ROUTE_ICONS } from './route-icons';

interface RoutePreferenceProps {
  /**
   * Each kind may appear only once, since it is also the key of its row. That key is what lets a
   * row be followed to its new place and animated there, not redrawn where it was.
   */
  order: RouteOrder;
  /** The card shows another order once it is given that. */
  onChange: (order: RouteOrder) => void;
}

/** In which order the ways to pay are tried. */
export const RoutePreference = ({ order, onChange }: RoutePreferenceProps) => (
  <View>
    <SectionTitle>Payment preference</SectionTitle>
    <Card style={styles.card}>
      {order.map((kind, index) => (
        <Animated.View key={kind} layout={RESIZING}>
          {index > 0 ? <Separator indented={false} /> : null}
          <Route
            kind={kind}
            rank={index + 1}
            isLast={index === order.length - 1}
            onMove={(step) => onChange(moveRoute(order, kind, step))}
          />
        </Animated.View>
      ))}
    </Card>
    <Text style={styles.note}>
      When a merchant offers more than one way to pay, Ruvo picks the first one that works. You can still
      switch on each payment.
    </Text>
  </View>
);

interface RouteProps {
  kind: RouteKind;
  /**
   * Counts from 1, unlike the index it comes from: the first row has rank 1.
   */
  rank: number;
  /**
   * Told by the card, because a row doesn't know how long the order is. With a single route, rank
   * is 1 and isLast is true, so both buttons are disabled.
   */
  isLast: boolean;
  /**
   * -1 moves towards the front, which is tried earlier, and 1 towards the end.
   */
  onMove: (step: -1 | 1) => void;
}

function Route({ kind, rank, isLast, onMove }: RouteProps) {
  const { title, description } = ROUTE_NAMES[kind];
  // The title is translated before it goes into the sentence, so each button's label names its
  // route and the buttons of different rows can be told apart by ear.
  const named = (template: string) => verbatim(sayOfPayment(template, { title: tr(title) }));
  // A screen reader gets rank, title and description as one element, which is why the visible
  // number is hidden from it. The buttons stand outside that group: inside it they couldn't be
  // reached one by one.
  return (
    <View style={styles.route}>
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} aria-hidden style={styles.rank}>
        {verbatim(rank)}
      </Text>
      <IconTile icon={ROUTE_ICONS[kind]} />
      <View
        accessible
        role="group"
        aria-label={speak(rank, title, description).verbatim}
        style={styles.texts}
      >
        <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={styles.title}>
          {title}
        </Text>
        <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.small}>
          {description}
        </Text>
      </View>
      <View>
        <IconButton
          icon="chevron-up"
          size={32}
          label={named('Move {title} up')}
          disabled={rank === 1}
          onPress={() => onMove(-1)}
        />
        <IconButton
          icon="chevron-down"
          size={32}
          label={named('Move {title} down')}
          disabled={isLast}
          onPress={() => onMove(1)}
        />
      </View>
    </View>
  );
}

/**
 * Digits of equal width keep the icons in line from row to row. The texts take the room that is
 * left, which holds the buttons at the edge.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { paddingVertical: 0 },
    route: { flexDirection: 'row', alignItems: 'center', gap: space(3), paddingVertical: space(3) },
    rank: { ...type.ui, fontWeight: weight.semibold, fontVariant: ['tabular-nums'] },
    texts: { flex: 1, gap: space(0.5) },
    title: { ...type.ui, fontWeight: weight.medium },
    note: { ...type.small, marginTop: space(3), paddingHorizontal: space(4) },
  }),
);
