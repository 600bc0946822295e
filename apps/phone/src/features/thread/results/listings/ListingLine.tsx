/*
 * Draws one listing as a line of a card: its rank, then title and price, then what is known about
 * it and what speaks against it. The wording comes from listing-words and is worked out before the
 * markup, because the same strings serve the visible texts and the spoken label. CardLine makes it
 * a link if there is a url.
 */
import type { Listing } from '@ruvo/client/results/listings';
import { StyleSheet, View } from 'react-native';
import { RoundMark } from '#/design/icons/RoundMark';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { CardLine } from '#/features/thread/results/CardLine';
import { trf } from '#/i18n/lookup';
import { aboutListing, priceText, warningOf } from './listing-words';

/**
 * The title's starting width at a font scale of 1. It grows with the scale, to 182 at 1.4, and
 * once it and the price no longer fit in one row, the head wraps.
 */
const TITLE_WIDTH = 130;

interface ListingLineProps {
  listing: Listing;
  /**
   * ListingsCard passes the listing's own currency, or else the market's.
   */
  currency: string | undefined;
}

export function ListingLine({ listing, currency }: ListingLineProps) {
  const { rank, title, price, shipping = 0, flags, url } = listing;
  const about = aboutListing(listing);
  const cost = priceText(price, currency);
  // Shipping that is missing counts as 0, and either way no postage is shown.
  const postage = shipping === 0 ? '' : trf('+{price} shipping', { price: priceText(shipping, currency) });
  const warning = warningOf(flags);
  // Where there is less room than that, the price goes below.
  const scale = useFontScale(Number.POSITIVE_INFINITY);
  return (
    <CardLine
      mark={<RoundMark label={String(rank)}>{rank}</RoundMark>}
      link={url}
      label={speak(rank, ...[title, cost, postage, about, warning].map(verbatim))}
    >
      <View style={styles.head}>
        <Text numberOfLines={useMostLines(2)} style={[styles.title, { flexBasis: TITLE_WIDTH * scale }]}>
          {verbatim(title)}
        </Text>
        <View style={[styles.price, scale < 1.5 && styles.beside]}>
          <Text style={styles.amount}>{verbatim(cost)}</Text>
          {postage ? <Text style={type.caption}>{verbatim(postage)}</Text> : null}
        </View>
      </View>
      <Text style={type.small}>{verbatim(about)}</Text>
      {warning ? <Text style={styles.warning}>{verbatim(warning)}</Text> : null}
    </CardLine>
  );
}

/**
 * Below a scale of 1.5, beside pushes the price to the end of its row; from there on it starts at
 * the same edge as the title.
 */
const styles = themed(() =>
  StyleSheet.create({
    head: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3) },
    title: { ...type.ui, flexGrow: 1, flexShrink: 1, minWidth: 0, fontWeight: weight.medium },
    price: { maxWidth: '100%' },
    beside: { alignItems: 'flex-end', marginStart: 'auto' },
    amount: { ...type.ui, fontWeight: weight.semibold, fontVariant: ['tabular-nums'] },
    warning: { ...type.small, color: colors.warnText },
  }),
);
