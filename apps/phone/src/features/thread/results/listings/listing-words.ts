/*
 * Puts the data of a listings search into words for ListingsCard and ListingLine. Amounts go
 * through priceText, so that the median, the price when new and the price of each listing are
 * written alike. Parts that may be missing are handed to the joining helpers as undefined or
 * false.
 */
import { money } from '@ruvo/client/results/card-formats';
import type {
  Condition,
  Listing,
  ListingSource,
  ListingsCardData,
  ReadSource,
  SourceStatus,
} from '@ruvo/client/results/listings';
import type { Tone } from '#/design/status/Pill';
import { townIn } from '#/features/thread/results/town-in';
import { withSignHeld } from '#/i18n/in-one-piece';
import { joined, joinedBy } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';
import { isUsDollar } from '#/i18n/money';
import { numberLocale, numberText } from '#/i18n/number-text';

/**
 * Names, so they are shown as they stand, without tr.
 */
const MARKETPLACES: Record<ListingSource, string> = {
  facebook: 'Facebook Marketplace',
  kijiji: 'Kijiji',
  craigslist: 'Craigslist',
  ebay: 'eBay',
};

/**
 * Without ok, for which sourceChip shows how much was read instead. The texts are translated
 * there, at each use.
 */
const STATUSES: Record<Exclude<SourceStatus, 'ok'>, { text: string; tone: Tone }> = {
  no_browser: { text: 'needs your browser', tone: 'warn' },
  browser_offline: { text: 'browser offline', tone: 'warn' },
  login_required: { text: 'sign in needed', tone: 'warn' },
  blocked: { text: 'blocked', tone: 'dim' },
  error: { text: "didn't load", tone: 'dim' },
  skipped: { text: 'skipped', tone: 'dim' },
};

/**
 * Looked up by aboutListing, which passes the text through tr before it is shown.
 */
const CONDITIONS: Record<Condition, string> = {
  new: 'New¦condition',
  open_box: 'Open box',
  like_new: 'Like new',
  refurbished: 'Refurbished',
  excellent: 'Excellent',
  very_good: 'Very good',
  good: 'Good¦condition',
  used: 'Used',
  fair: 'Fair',
  poor: 'Poor',
  for_parts: 'For parts',
};

export function priceText(amount: number, currency: string | undefined): string {
  const price = money(amount, currency, numberLocale());
  // A bare dollar sign is unclear where isUsDollar says no: $1,200 becomes US$1,200. A price that
  // already contains US is left alone, or it would say so twice.
  const isUnclear = currency?.toUpperCase() === 'USD' && !price.includes('US') && !isUsDollar();
  // What a function returns is inserted as it is, while a dollar sign in a replacement string can
  // have a meaning of its own.
  return withSignHeld(isUnclear ? price.replace('$', () => 'US$') : price);
}

export const listingsTitle = ({ listings, market: { median, currency } }: ListingsCardData): string =>
  joined(
    trn(listings.length, 'one:{n} listing|other:{n} listings'),
    median !== undefined && trf('median {price}', { price: priceText(median, currency) }),
  );

export const searchText = ({ query, near }: ListingsCardData): string =>
  near ? trf('{query} near {place}', { query, place: townIn(near) }) : query;

/** What it costs in a shop. */
export function newPriceText({ market }: ListingsCardData): string {
  const { new_price, new_source: store, currency } = market;
  // Compared with undefined, so a price of 0 would still be shown.
  if (new_price === undefined) return '';
  const price = priceText(new_price, currency);
  return store ? trf('New at {store}: {price}', { store, price }) : trf('New: {price}', { price });
}

export const aboutListing = (listing: Listing): string => {
  // A missing percentage counts as 0, and only one above 0 is mentioned: 20 gives "20% under new",
  // and -5 gives nothing.
  const { source, location, distance_km: km, distance_approx, condition, vs_new_pct: pct = 0 } = listing;
  // A known distance takes the place of the location, even at 0 km; an approximate 12 reads "~12
  // km".
  return joined(
    MARKETPLACES[source],
    km === undefined ? location : trf(distance_approx ? '~{km} km' : '{km} km', { km: numberText(km) }),
    condition && tr(CONDITIONS[condition]),
    pct > 0 && trf('{pct}% under new', { pct }),
  );
};

/** What speaks against it. */
export const warningOf = ([first, ...others]: string[]): string =>
  joinedBy(' ', first, others.length > 0 && trf('+{count} more', { count: others.length }));

/** How reading a marketplace went. */
export function sourceChip({ id, status, read = 0 }: ReadSource): { text: string; tone: Tone } {
  // An ok source that doesn't say how many it read shows 0. Returning here also narrows the status
  // to the keys of STATUSES.
  if (status === 'ok') return { text: joined(MARKETPLACES[id], numberText(read)), tone: 'ok' };
  const { text, tone } = STATUSES[status];
  return { text: joined(MARKETPLACES[id], tr(text)), tone };
}
