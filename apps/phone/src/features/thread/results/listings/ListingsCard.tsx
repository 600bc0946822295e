/*
 * Shows the outcome of a listings search in a ResultCard: a summary in the head, the price when
 * new if known, a line for each listing, and a pill for each marketplace that was asked. The
 * sources stand outside the choice between listings and the empty text, so a search without
 * matches can still tell that a marketplace was blocked or needs a sign-in.
 */
import type { ListingsCardData } from '@ruvo/client/results/listings';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pill } from '#/design/status/Pill';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { ListingLine } from './ListingLine';
import { listingsTitle, newPriceText, searchText, sourceChip } from './listing-words';

/** What a search of second-hand marketplaces found. */
export const ListingsCard = memo(({ l }: { l: ListingsCardData }) => {
  // The market's currency stands in for listings that don't name their own.
  const { listings, sources, market } = l;
  const newPrice = newPriceText(l);
  return (
    <ResultCard icon="pricetag-outline" title={verbatim(listingsTitle(l))} subtitle={verbatim(searchText(l))}>
      {newPrice ? <Text style={type.small}>{verbatim(newPrice)}</Text> : null}
      {listings.length > 0 ? (
        <View>
          {listings.map((listing, index) => (
            <ListingLine key={index} listing={listing} currency={listing.currency ?? market.currency} />
          ))}
        </View>
      ) : (
        <Text style={type.small}>No listings matched.</Text>
      )}
      {sources.length > 0 ? (
        <View style={styles.sources}>
          {sources.map((source, index) => {
            // The tone comes with the text, so the two can't disagree about how the reading went.
            const { text, tone } = sourceChip(source);
            return <Pill key={index} label={verbatim(text)} tone={tone} lines={2} />;
          })}
        </View>
      ) : null}
    </ResultCard>
  );
});

const styles = StyleSheet.create({
  sources: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
});
