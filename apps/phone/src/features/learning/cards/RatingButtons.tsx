/*
 * Shows a button for each rating, with its name and the time until the card would come back. The
 * times come from intervalLabels for the card in hand. A press only hands the rating to onRate;
 * ReviewScreen passes it on to the review and decides when the buttons are disabled.
 */
import { RATINGS, type Rating } from '@ruvo/learning/scheduler/ratings';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr, trf } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { intervalLabels, type ReviewItem } from './review-session';

interface RatingButtonsProps {
  item: ReviewItem;
  disabled: boolean;
  onRate: (rating: Rating) => void;
}

/**
 * Keys for tr as well as the texts on the buttons. A swipe gives only 1 or 3, so Hard and Easy
 * can't be chosen that way.
 */
const NAMES: Record<Rating, string> = { 1: 'Again', 2: 'Hard', 3: 'Good', 4: 'Easy' };

/** Beside three others the longest one still fits on a small phone. */
const NAME_MAX_SCALE = 1.15;

/** How well somebody knew a card, and when it comes back then. */
export function RatingButtons({ item, disabled, onRate }: RatingButtonsProps) {
  // Counted from the server's time, so a phone clock that is wrong doesn't shift them. Worked out
  // once for each item, so they stay put while the same card is in hand.
  const intervals = useMemo(() => intervalLabels(item, new Date(ostrel.serverTime.now())), [item]);
  return (
    <View style={styles.buttons}>
      {RATINGS.map((rating) => (
        <Press
          key={rating}
          haptic={false}
          disabled={disabled}
          accessibilityLabel={verbatim(
            trf('{label}, next in {interval}', { label: tr(NAMES[rating]), interval: intervals[rating] }),
          )}
          onPress={() => onRate(rating)}
          style={styles.button}
        >
          <Text
            numberOfLines={1}
            maxFontSizeMultiplier={NAME_MAX_SCALE}
            style={[styles.name, rating === 1 && { color: colors.dangerText }]}
          >
            {NAMES[rating]}
          </Text>
          <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.interval}>
            {verbatim(intervals[rating])}
          </Text>
        </Press>
      ))}
    </View>
  );
}

/**
 * JustCame has the same 56 as its least height. Change both together, or what lies above may move
 * when these buttons take the place of Show answer.
 */
const styles = themed(() =>
  StyleSheet.create({
    buttons: { flexDirection: 'row', gap: space(2) },
    button: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: 2,
      minHeight: 56,
      borderRadius: radius.field,
      backgroundColor: colors.hover,
    },
    name: { fontSize: size.ui, fontWeight: weight.semibold, color: colors.text },
    interval: { fontSize: size.caption, color: colors.text },
  }),
);
