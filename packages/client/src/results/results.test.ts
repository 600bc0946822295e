/*
 * Tests the readers that turn tool results into cards, and the helpers that scale, project and
 * format what the cards show. Small builders wrap a card in the result that a reader expects, so
 * that each case spells out only the part it is about. Many cases mix good entries with broken
 * ones, and check both that the broken ones vanish and that the rest are numbered or placed as if
 * those had never been there. The last group runs whole steps through `chooseCards` and compares
 * positions.
 */
import { describe, expect, test } from 'vitest';
import type { ToolStep } from '../transcript/turns';
import { hourOf, money, weekdayOf } from './card-formats';
import { locationPurposeOf } from './card-kind';
import { chooseCards } from './choose-cards';
import { coarse } from './coarse';
import { dayRanges } from './day-ranges';
import { listingsOf } from './listings';
import { maneuverOf } from './maneuver';
import { mapOf } from './map';
import { pathD, projector } from './map-projection';
import { weatherOf } from './weather';

/**
 * The least that reads as weather here. The data lies beside the card, not in it.
 */
const weather = { card: { kind: 'weather' }, location: { name: 'Lisbon' }, current: { icon: 'clear' } };
/**
 * `beside` lands on the result itself. `card` is spread last, so a case can replace the default
 * marker or the kind.
 */
const mapWith = (card: object, beside = {}) =>
  mapOf({ ...beside, card: { kind: 'map', markers: [{ lat: 1, lon: 2 }], ...card } });
const listingsWith = (card: object) => listingsOf({ card: { kind: 'listings', ...card } });
/**
 * Has just the three members without which a listing is dropped.
 */
const listing = { source: 'ebay', title: 'A bicycle', price: 120 };

test.each([null, 7, 'text', [], {}, { card: null }, { card: [] }, { card: { kind: 'other' } }])(
  'no reader finds anything in %j',
  (result) => {
    // `locationPurposeOf` belongs here as well: it too must give null, not its default 'weather',
    // when there is no card.
    for (const read of [weatherOf, mapOf, listingsOf, locationPurposeOf]) expect(read(result)).toBeNull();
  },
);

describe('the weather', () => {
  test('keeps what was sent, and stands in for what doesn’t fit', () => {
    // Hours and days without a text for their time are dropped, while an unknown icon or a bad
    // number costs only that member.
    const read = weatherOf({
      location: { lat: 43.6532, lon: -79.3832, approximate: 'yes' },
      current: { icon: 'hail', temp: '21', wind: 12 },
      hourly: [{ time: 9 }, { time: '2026-07-04T15:00', icon: 'rain', temp: 20.4, is_day: false }],
      daily: [{ date: null }, 3, { date: '2026-07-04', hi: Number.NaN, lo: 12 }],
    });
    expect(read).toMatchObject({
      location: { name: '43.65, -79.38', approximate: false },
      units: { temp: '°', wind: '', precip: '' },
      current: { icon: 'cloudy', temp: undefined, wind: 12 },
      hourly: [{ icon: 'rain', temp: 20.4, is_day: false }],
      daily: [{ icon: 'cloudy', hi: undefined, lo: 12 }],
    });
    expect(weatherOf({ ...weather, location: {} })?.location.name).toBe('0.00, 0.00');
  });

  test('of several days is shown on one scale', () => {
    const day = (lo?: number, hi?: number) => ({ date: '', icon: 'clear', lo, hi }) as const;
    const shown = (...days: ReturnType<typeof day>[]) =>
      dayRanges(days).map(({ start, length }) => [start, length]);
    // The scale runs from 10 to 20. The third day has no length, so it gets the least, 0.06, and
    // starts at 0.94 instead of 1 to stay inside. The day without numbers fills the scale.
    expect(shown(day(10, 15), day(15, 20), day(20, 20), day())).toEqual([
      [0, 0.5],
      [0.5, 0.5],
      [0.94, 0.06],
      [0, 1],
    ]);
    // With no lows, the scale starts at the lowest high, 10, and each bar runs from there to the
    // day's own high.
    expect(shown(day(undefined, 10), day(undefined, 20))).toEqual([
      [0, 0.06],
      [0, 1],
    ]);
    // With no numbers at all the scale is 0 to 1.
    expect(shown(day())).toEqual([[0, 1]]);
  });

  test('that couldn’t be had is none', () => expect(weatherOf({ ...weather, ok: false })).toBeNull());
});

describe('a map', () => {
  test('needs a marker, whatever became of the call', () => {
    const line = [
      [1, 2],
      [3, 4],
    ];
    // The line is fine, but a latitude sent as text leaves no marker.
    expect(mapWith({ line, markers: [{ lat: '1', lon: 2 }] })).toBeNull();
    expect(mapWith({}, { ok: false })).toMatchObject({ view: 'places', markers: [{ role: 'place' }] });
  });

  test('has its ends on the road', () => {
    const markers = [
      { lat: 0, lon: 0, role: 'origin' },
      { lat: 9, lon: 9, role: 'destination' },
      { lat: 5, lon: 5, role: 'stop' },
    ];
    const placed = (line: unknown[]) => mapWith({ markers, line })?.markers.map(({ lat }) => lat);
    // The 'x' is skipped, so the line ends at [3, 3]. The 'stop' is read as a place and stays at
    // 5.
    expect(placed([[1, 1], 'x', [2, 2], [3, 3]])).toEqual([1, 3, 5]);
    // One point makes no line, so nothing is moved.
    expect(placed([[1, 1]])).toEqual([0, 9, 5]);
  });

  test('counts and names its places', () => {
    // Three more than the limit of 12.
    const many = Array.from({ length: 15 }, () => ({ query: 'Café' }));
    expect(mapWith({}, { places: many })?.places.map(({ n }) => n)).toEqual([
      1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12,
    ]);
    // The 7 is dropped before counting, so the address gets number 1. A link that isn't http or
    // https goes, but its place stays.
    const results = [7, { address: '12 Harbour Street, Porto', link: 'javascript:x' }, { to: 'Airport' }];
    expect(mapWith({}, { results })?.places).toMatchObject([
      { n: 1, name: '12 Harbour Street', link: undefined },
      { n: 2, name: 'Airport' },
    ]);
    // A route shows no places, even if the result has some.
    expect(mapWith({ view: 'route' }, { results })?.places).toEqual([]);
  });

  test('drops what it can’t draw', () => {
    // The rocket loses its whole leg, the bus only its short color. The card's own link fails, so
    // the one beside it is used.
    const legs = [{ mode: 'bus', color: '#fff' }, { mode: 'rocket' }, { mode: 'rail', color: '#00aa55' }];
    expect(
      mapWith({ view: 'route', legs, bbox: [1, 2, 3], link: 'ftp://a' }, { link: 'HTTPS://a' }),
    ).toMatchObject({
      legs: [{ color: undefined, duration_min: 0 }, { color: '#00aa55' }],
      bbox: undefined,
      link: 'HTTPS://a',
    });
  });
});

test.each([
  [{ k: 'turn', turn: 'slightLeft' }, true],
  [{ k: 'turnOnto', turn: 'left' }, false],
  [{ k: 'turnOnto', turn: 'left', road: '' }, true],
  [{ k: 'keep' }, false],
  [{ k: 'contTurn' }, false],
  [{ k: 'cont' }, true],
  [{ k: 'contOnto' }, false],
  [{ k: 'depart' }, false],
  [{ k: 'departOn', dir: 'ne', road: 'Main Street' }, true],
  [{ k: 'arrive', dir: 'up' }, false],
  [{ k: 'roundaboutExit', exit: '2' }, false],
  [{ k: 'roundaboutExit', exit: 2 }, true],
  [{ k: 'fly' }, false],
  ['turn', false],
])('the maneuver %j can be told: %s', (value, isTold) => {
  // Only whether there is a maneuver is compared. The empty road passes, since the check asks for
  // text and not for content.
  expect(maneuverOf(value) !== undefined).toBe(isTold);
});

test('listings keep their order, and get the ranks that they lack', () => {
  // The second has its price as text and the third an unknown source. The fourth therefore gets
  // rank 2, and the count, which wasn't sent, falls back to 2.
  const read = listingsWith({
    listings: [
      listing,
      { ...listing, price: '99' },
      { ...listing, source: 'elsewhere' },
      { ...listing, flags: ['', 'Old photos', 1] },
    ],
    sources: [
      { id: 'ebay', status: 'asleep' },
      { id: 'elsewhere', status: 'ok' },
    ],
  });
  expect(read).toMatchObject({
    query: '',
    listings: [
      { rank: 1, flags: [] },
      { rank: 2, flags: ['Old photos'] },
    ],
    sources: [{ id: 'ebay', status: 'error' }],
    market: { count: 2 },
  });
  expect(listingsOf({ ok: false, card: { kind: 'listings' } })).toBeNull();
});

test('places fit into their box, undistorted and in its middle', () => {
  // A single point has no extent; the least span keeps the scale finite, and the point lands in
  // the middle.
  expect(projector([[38.7, -9.1]], 640, 300)(38.7, -9.1)).toEqual([320, 150]);
  const project = projector(
    [
      [38, -9],
      [39, -9],
    ],
    640,
    300,
  );
  // With 0.14 free on each side, 216 of the 300 remain, so the points lie 108 above and below 150.
  // Both have the same longitude, so the height sets the scale. North has the smaller y.
  const [[x, south], [, north]] = [project(38, -9), project(39, -9)];
  expect([x, south, north].map(Math.round)).toEqual([320, 258, 42]);
  expect(
    pathD(
      [
        [39, -9],
        [38, -9],
      ],
      project,
    ),
  ).toBe('M320.0 42.0L320.0 258.0');
});

// The last one rounds to -0, which `toFixed` writes without a sign.
test.each([
  [43.65432, '43.654'],
  [-79.3, '-79.300'],
  [-0.0001, '0.000'],
])('%d leaves the phone as %s', (degrees, text) => expect(coarse(degrees)).toBe(text));

test('times and prices read as where they come from', () => {
  // The offset is cut off, so the hour stays 3 PM wherever the test runs. `\s` also matches the
  // special spaces that `Intl` may put before "PM".
  expect(hourOf('2026-07-04T15:00:00+09:00', 'en')).toMatch(/^3\sPM$/);
  // There is no month 13, so the characters where the time stands are returned as they are.
  expect(hourOf('2026-13-04 15:30 or so', 'en')).toBe('15:30');
  expect([weekdayOf('2026-07-04', 'en'), weekdayOf('2026-07-04', 'de', 'long')]).toEqual(['Sat', 'Samstag']);
  expect(weekdayOf('soon', 'en')).toBe('soon');
  const prices = [
    money(12, 'CAD', 'en'),
    money(12.5, 'EUR', 'de'),
    money(1234.567, undefined, 'en'),
    money(12.5, 'no currency', 'en'),
  ];
  // Non-breaking spaces become plain ones before comparing. The last currency makes
  // `Intl.NumberFormat` throw, which leaves the bare number.
  expect(prices.map((price) => price.replace(/\s/g, ' '))).toEqual(['CA$12', '12,50 €', '1,234.57', '12.5']);
});

describe('of several results', () => {
  // Counts across all cases, so no two steps share an id.
  let made = 0;
  // `changes` comes last and can replace any member, such as the status or the tool's name.
  const step = (result: ToolStep['result'], changes: Partial<ToolStep> = {}): ToolStep => ({
    id: `step ${++made}`,
    name: 'weather',
    args: null,
    preview: null,
    status: 'done',
    endedAt: 1,
    textOffset: 0,
    result,
    ...changes,
  });
  const weatherIn = (name: string) => step({ json: { ...weather, location: { name } } });
  // Keeps the step name 'weather' though it asks for maps: the kind of card is read from the
  // result, not from the tool.
  const ask = () => step({ json: { card: { kind: 'location_ask', purpose: 'maps' } } });
  const map = () =>
    step({ json: { card: { kind: 'map', markers: [{ lat: 1, lon: 2 }] } } }, { name: 'maps' });

  // `shown` holds positions in `steps`, oldest first.
  test.each<[what: string, steps: ToolStep[], shown: number[]]>([
    ['the last of one place', [weatherIn('Porto'), weatherIn('Lisbon'), weatherIn('Porto')], [1, 2]],
    ['no question that was answered', [ask(), weatherIn('Porto')], [1]],
    ['a question after an answer', [weatherIn('Porto'), ask()], [0, 1]],
    ['the last question', [ask(), ask()], [1]],
    ['the last four', [map(), map(), map(), map(), map()], [1, 2, 3, 4]],
    [
      'none of what failed or goes on',
      [step({}, { status: 'running' }), step(weatherIn('a').result, { status: 'failed' })],
      [],
    ],
    ['none of other tools', [step(weatherIn('a').result, { name: 'terminal' })], []],
    ['what stands between words', [step({ text: `Here: ${JSON.stringify(weather)} and more` })], [0]],
    ['nothing of mere words', [step({ text: 'It will } rain {' }), step({ text: ' ' }), step(undefined)], []],
  ])('%s', (_, steps, shown) => {
    // `indexOf` compares by identity, so this also needs `chooseCards` to hand back the very steps
    // it was given; a copy would show as -1.
    expect(chooseCards(steps).map((chosen) => steps.indexOf(chosen.step))).toEqual(shown);
  });
});
