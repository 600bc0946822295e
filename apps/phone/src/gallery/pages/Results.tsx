/*
 * Draws the cards for weather, maps and marketplace results from made-up tool steps. Small
 * builders wrap sample data into steps, SPECIMENS groups these under titles, and Results hands
 * each group to IntegrationCards inside its own specimen. The import of pretended-features brings
 * in no names, so it is there for its effects and must stay although nothing refers to it.
 */
import {
  SAMPLE_LISTINGS,
  SAMPLE_PLACES,
  SAMPLE_RIDE,
  SAMPLE_WALK,
  SAMPLE_WEATHER,
  sampleLocationAsk,
} from '@ruvo/client/testing/sample-results';
import { IntegrationCards } from '#/features/thread/results/IntegrationCards';
import { returned, toolStep } from '#/features/thread/steps/testing/tool-step';
import '#/gallery/pretended-features';
import { Specimen } from '#/gallery/Specimen';

/**
 * One word without a space, so a line can't break at a word boundary and the layout has to cope
 * with it.
 */
const LONG = 'Donaudampfschifffahrtsgesellschaftskapitänsmützenabzeichenverordnung';

/**
 * The merge is shallow: a changed key replaces the sample's whole value. With current: { icon:
 * 'snow', wind: 30, wind_dir: 'NW' } the sample's temperature is gone too, which is how a card
 * with gaps in its data is made.
 */
const weather = (changes: object) => toolStep('weather', {}, returned({ ...SAMPLE_WEATHER, ...changes }));
const map = (result: Record<string, unknown>) => toolStep('maps', {}, returned(result));
/**
 * Merges one level deeper than weather does, inside the card, and carries over nothing else from
 * the sample. Passing near: undefined overrides the sample's value, whereas leaving the key out
 * would keep it.
 */
const listings = (changes: object) =>
  toolStep('marketplace_search', {}, returned({ card: { ...SAMPLE_LISTINGS.card, ...changes } }));

/**
 * Built once when the module loads. The keys serve as titles and as React keys, so they have to
 * differ; their order here is the order on the page.
 */
const SPECIMENS = Object.entries({
  'The weather': [
    weather({}),
    weather({
      card: { kind: 'weather', ask_location: true },
      location: { name: `Llanfairpwllgwyngyll, ${LONG}`, approximate: true },
      current: { icon: 'clear', temp: -12, is_day: false },
      hourly: [],
      daily: SAMPLE_WEATHER.daily.slice(0, 1),
    }),
    weather({
      location: { name: 'الإسكندرية، مصر' },
      current: { icon: 'snow', wind: 30, wind_dir: 'NW' },
      daily: [
        { date: '2026-07-04', hi: 3 },
        { date: '2026-07-05', icon: 'fog' },
      ],
    }),
  ],
  'Where somebody is': [toolStep('weather', {}, returned(sampleLocationAsk('weather')))],
  Ways: [
    map(SAMPLE_WALK),
    map(SAMPLE_RIDE),
    map({
      card: {
        ...SAMPLE_RIDE.card,
        legs: SAMPLE_RIDE.card.legs.map((leg) => ({
          ...leg,
          depart: 'Friday 21 August, 08:15 from platform 12',
        })),
      },
    }),
    map({
      card: {
        ...SAMPLE_WALK.card,
        line: [],
        steps: [],
        summary: { straight_line_km: 12.4 },
        markers: [
          { role: 'origin', label: 'الإسكندرية، مصر', lat: 31.2, lon: 29.9 },
          { role: 'destination', label: 'القاهرة', lat: 30.04, lon: 31.23 },
        ],
      },
    }),
  ],
  Places: [
    map(SAMPLE_PLACES),
    map({
      card: { kind: 'map', markers: [{ lat: 48.2, lon: 16.37 }] },
      places: [{ name: LONG, hours_today: `${LONG} 8–20`, open_now: true, link: 'https://maps.example.com' }],
    }),
  ],
  Listings: [
    listings({}),
    listings({
      near: undefined,
      query: LONG,
      market: {},
      listings: [
        {
          source: 'ebay',
          title: `${LONG} ${LONG}`,
          price: 1_234_567.89,
          shipping: 12,
          flags: [LONG],
          url: 'https://a.example',
        },
      ],
      sources: [{ id: 'facebook', status: 'no_browser' }, { id: 'ebay' }],
    }),
    listings({ listings: [], market: {} }),
  ],
});

export const Results = () =>
  SPECIMENS.map(([title, steps]) => (
    <Specimen key={title} title={title} bare>
      <IntegrationCards calls={steps} />
    </Specimen>
  ));
