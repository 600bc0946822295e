/*
 * Turns the unchecked result of a marketplace search into typed data for a card. `listingsOf`
 * first makes sure of the card's kind, then sends each entry through a reader that returns an
 * array of one or of none, so that `flatMap` drops what can't be used. A listing falls away
 * without a known source, a title and a numeric price; its other members merely become undefined
 * or a default. Ranks are filled in last, over the listings that are left.
 */
import { isPlainRecord, isText, type JsonRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { isNumber, linkIn, numberIn, oneOf, recordsIn, textIn } from './card-fields';
import { cardOf } from './card-kind';

/**
 * The type below and the check in `oneOf` both come from this list, so a new marketplace is added
 * here once.
 */
export const LISTING_SOURCES = ['facebook', 'kijiji', 'craigslist', 'ebay'] as const;
export type ListingSource = (typeof LISTING_SOURCES)[number];

export const SOURCE_STATUSES = [
  'ok',
  'no_browser',
  'browser_offline',
  'login_required',
  'blocked',
  'error',
  'skipped',
] as const;
export type SourceStatus = (typeof SOURCE_STATUSES)[number];

export const CONDITIONS = [
  'new',
  'open_box',
  'like_new',
  'refurbished',
  'excellent',
  'very_good',
  'good',
  'used',
  'fair',
  'poor',
  'for_parts',
] as const;
export type Condition = (typeof CONDITIONS)[number];

/** Something that is for sale. Amounts are in major units. */
export interface Listing {
  /**
   * The rank that was sent, or else the place among the listings that were kept, from 1.
   */
  rank: number;
  source: ListingSource;
  title: string;
  price: number;
  currency?: string;
  shipping?: number;
  location?: string;
  distance_km?: number;
  /**
   * True only for a literal `true`; 'yes' or 1 count as false.
   */
  distance_approx: boolean;
  condition?: Condition;
  seller?: string;
  posted?: string;
  deal?: string;
  url?: string;
  /** Percent below the new price. */
  vs_new_pct?: number;
  flags: string[];
}

/** How reading a marketplace went. */
export interface ReadSource {
  id: ListingSource;
  status: SourceStatus;
  url?: string;
  read?: number;
}

export interface ListingsCardData {
  query: string;
  near?: string;
  listings: Listing[];
  sources: ReadSource[];
  market: {
    count: number;
    median?: number;
    low?: number;
    high?: number;
    currency?: string;
    new_price?: number;
    new_source?: string;
    new_url?: string;
  };
}

/** Null for a result that tells of no search. */
export function listingsOf(result: unknown): ListingsCardData | null {
  const card = cardOf(result, 'listings');
  // Only an explicit `false` refuses the result: one without `ok` is read.
  if (!card || !isPlainRecord(result) || result.ok === false) return null;
  // `ranked` must come after the dropping, as it counts by index: if the second of three is
  // unusable, the third gets rank 2.
  const listings = recordsIn(card.listings).flatMap(listingOf).map(ranked);
  const market = recordOf(card.market);
  return {
    query: textIn(card.query) ?? '',
    near: textIn(card.near),
    listings,
    sources: recordsIn(card.sources).flatMap(sourceOf),
    market: {
      count: numberIn(market.count) ?? listings.length,
      median: numberIn(market.median),
      low: numberIn(market.low),
      high: numberIn(market.high),
      currency: textIn(market.currency),
      new_price: numberIn(market.new_price),
      new_source: textIn(market.new_source),
      new_url: linkIn(market.new_url),
    },
  };
}

/**
 * `rank` may still be missing here, since an entry can't know how many before it were dropped.
 */
function listingOf(entry: JsonRecord): (Omit<Listing, 'rank'> & { rank?: number })[] {
  const source = oneOf(LISTING_SOURCES, entry.source);
  const { title, price } = entry;
  // A price sent as text, such as '99', drops the listing. An empty title is let through.
  if (!source || typeof title !== 'string' || !isNumber(price)) return [];
  return [
    {
      rank: numberIn(entry.rank),
      source,
      title,
      price,
      currency: textIn(entry.currency),
      shipping: numberIn(entry.shipping),
      location: textIn(entry.location),
      distance_km: numberIn(entry.distance_km),
      distance_approx: entry.distance_approx === true,
      condition: oneOf(CONDITIONS, entry.condition),
      seller: textIn(entry.seller),
      posted: textIn(entry.posted),
      deal: textIn(entry.deal),
      url: linkIn(entry.url),
      vs_new_pct: numberIn(entry.vs_new_pct),
      flags: listOf(entry.flags).filter(isText),
    },
  ];
}

const ranked = (listing: ReturnType<typeof listingOf>[number], index: number): Listing => ({
  ...listing,
  rank: listing.rank ?? index + 1,
});

/**
 * An unknown marketplace is dropped, but an unknown status keeps its source and reads as 'error'.
 */
function sourceOf({ id, status, url, read }: JsonRecord): ReadSource[] {
  const source = oneOf(LISTING_SOURCES, id);
  if (!source) return [];
  return [
    {
      id: source,
      status: oneOf(SOURCE_STATUSES, status) ?? 'error',
      url: linkIn(url),
      read: numberIn(read),
    },
  ];
}
