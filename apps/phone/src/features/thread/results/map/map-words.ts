/*
 * Turns the fields of a map result into the words that its card shows: title, subtitle, steps,
 * legs and the origin of the data. The tables hold English texts by key, and the functions look
 * them up through tr, trf and trn when they are called, not when the module loads. The summary is
 * an open record, so its fields are checked for their type before use, and a missing one leads to
 * a shorter text or to the next best one.
 */
import { isNumber } from '@ruvo/client/results/card-fields';
import type { StepDir, StepKey, StepTurn } from '@ruvo/client/results/maneuver';
import type { LegMode, MapCardData, MapLeg, MapMarker, MapStep } from '@ruvo/client/results/map';
import { isText, recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { directionOf } from '#/design/text/direction';
import { townIn } from '#/features/thread/results/town-in';
import { inOwnDigits } from '#/i18n/digits';
import { joined } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';
import { numberText } from '#/i18n/number-text';

/**
 * A lookup here may miss: mapSubtitle asks with an empty mode when the result has none.
 */
const MODES = new Map([
  ['driving', 'By car'],
  ['walking', 'On foot'],
  ['cycling', 'By bike'],
  ['transit', 'By transit'],
]);

export const LEG_NAMES: Record<LegMode, string> = {
  walk: 'Walk',
  bus: 'Bus',
  subway: 'Subway',
  tram: 'Tram',
  rail: 'Train',
  ferry: 'Ferry',
  cable: 'Cable car',
  transit: 'Transit',
};

/**
 * The names in braces must be among those that stepText fills in: road, exit, dir and turn.
 */
const STEP_TEXTS: Record<StepKey, string> = {
  depart: 'Head {dir}',
  departOn: 'Head {dir} on {road}',
  arrive: 'Arrive at the destination',
  arriveLeft: 'The destination is on the left',
  arriveRight: 'The destination is on the right',
  turn: 'Turn {turn}',
  turnOnto: 'Turn {turn} onto {road}',
  keep: 'Keep {turn}',
  keepOnto: 'Keep {turn} onto {road}',
  roundaboutExit: 'At the roundabout, take exit {exit}',
  roundaboutExitOnto: 'At the roundabout, take exit {exit} onto {road}',
  roundabout: 'Go through the roundabout',
  merge: 'Merge',
  mergeOnto: 'Merge onto {road}',
  ramp: 'Take the ramp',
  rampOnto: 'Take the ramp onto {road}',
  exitRamp: 'Take the exit',
  exitRampOnto: 'Take the exit onto {road}',
  cont: 'Continue¦way',
  contOnto: 'Continue onto {road}',
  contTurn: 'Continue {turn}',
};

const DIRECTIONS: Record<StepDir, string> = {
  n: 'north',
  ne: 'northeast',
  e: 'east',
  se: 'southeast',
  s: 'south',
  sw: 'southwest',
  w: 'west',
  nw: 'northwest',
};

const TURNS: Record<StepTurn, string> = {
  left: 'left',
  right: 'right',
  slightLeft: 'slightly left',
  slightRight: 'slightly right',
  sharpLeft: 'sharply left',
  sharpRight: 'sharply right',
  straight: 'straight',
  uturn: 'around',
};

/**
 * A step without m keeps its text as it came. Otherwise k picks the sentence and the other fields
 * fill it, with dir and turn translated first: k "turnOnto", turn "slightLeft" and road "Main
 * Street" give "Turn slightly left onto Main Street" in English. A field that is absent leaves its
 * place empty.
 */
export function stepText({ text, m }: MapStep): string {
  if (!m) return text;
  const { k, road = '', exit = '', dir, turn } = m;
  const words = { dir: dir ? tr(DIRECTIONS[dir]) : '', turn: turn ? tr(TURNS[turn]) : '' };
  return trf(STEP_TEXTS[k], { road, exit, ...words });
}

export const kilometres = (km: number) => trf('{km} km', { km: numberText(km) });
export const minutes = (m: number) => trf('{m} min', { m });

/** Nothing for a step without a length. */
export function stepLength(metres: number): string {
  // From 1000 metres on, the length is rounded to a tenth of a kilometre: 1249 becomes 12 hundreds
  // and then 1.2 km, while 999 stays in metres.
  if (metres <= 0) return '';
  return metres >= 1000 ? kilometres(Math.round(metres / 100) / 10) : trf('{m} m', { m: metres });
}

/**
 * The number of minutes goes before the ready-made text in duration. From an hour on it is split,
 * and the minutes are padded to two digits: 125 gives 2 h 05 min.
 */
function durationOf({ duration_min, duration }: Record<string, unknown>): string {
  if (!isNumber(duration_min)) return textOf(duration);
  if (duration_min < 60) return minutes(duration_min);
  const rest = Math.floor(duration_min % 60);
  return trf('{h} h {m} min', {
    h: Math.floor(duration_min / 60),
    m: inOwnDigits(String(rest).padStart(2, '0')),
  });
}

export function mapTitle({ view, places, markers, legs, summary }: MapCardData): string {
  if (view === 'places') {
    // When the list of places is empty, the markers with the role "place" are counted in its
    // stead.
    const count = places.length || markers.filter(({ role }) => role === 'place').length;
    return trn(count, 'one:{n} place|other:{n} places');
  }
  const facts = recordOf(summary);
  const { depart, arrive, distance_km, straight_line_km } = facts;
  const duration = durationOf(facts);
  // The best facts come first: duration with clock times for a way with legs, then duration with
  // distance, then the straight line, and the bare word "Route" when none of these is complete.
  if (legs.length > 0 && duration && isText(depart) && isText(arrive))
    return joined(duration, `${depart}–${arrive}`);
  if (duration && isNumber(distance_km)) return joined(duration, kilometres(distance_km));
  if (isNumber(straight_line_km))
    return trf('{km} km in a straight line', { km: numberText(straight_line_km) });
  return tr('Route');
}

export function mapSubtitle({ view, mode = '', markers, legs, summary }: MapCardData): string {
  // Either may be undefined, when no marker has that role. The pair is shown only if both are
  // known, but places need just the origin.
  const [from, to] = [townOf(markers, 'origin'), townOf(markers, 'destination')];
  if (view === 'places') return from ? trf('Near {place}', { place: from }) : '';
  const { transfers } = recordOf(summary);
  return joined(
    tr(MODES.get(mode)),
    legs.length > 0 && isNumber(transfers) && transfersText(transfers),
    from && to && fromTo(from, to),
  );
}

const townOf = (markers: MapMarker[], role: MapMarker['role']) => {
  const marker = markers.find((one) => one.role === role);
  return marker && townIn(marker.label);
};

/**
 * Zero has a text of its own, so callers must test for a number and not for truth, or "No
 * transfers" would be lost.
 */
const transfersText = (count: number) =>
  count === 0 ? tr('No transfers') : trn(count, 'one:{n} transfer|other:{n} transfers');

/** The arrow points where the names lead, whichever way the text around them runs. */
const fromTo = (from: string, to: string): string =>
  directionOf(from + to) === 'rtl' ? `\u2067${from} ← ${to}\u2069` : `\u2066${from} → ${to}\u2069`;

export const walkText = ({ duration_min, to }: MapLeg): string =>
  joined(trf('Walk {m} min', { m: duration_min }), to);

export const rideText = ({ mode, headsign }: MapLeg): string =>
  joined(tr(LEG_NAMES[mode]), headsign && trf('toward {place}', { place: headsign }));

/**
 * The pair from fromTo is closed off with direction isolates, so its names and arrow keep their
 * order beside the stops and minutes. No stops, or an unknown number of them, are left out.
 */
export const rideFacts = ({ from, to, stops = 0, duration_min }: MapLeg): string =>
  joined(
    from && to && fromTo(from, to),
    stops !== 0 && trn(stops, 'one:{n} stop|other:{n} stops'),
    minutes(duration_min),
  );

/** Whose data it is, and how far to trust it. */
export function mapOrigin({ view, legs, source = 'Transitous', summary }: MapCardData): string {
  // Legs decide first, whatever the view, because their times come from a schedule. For other
  // routes the remark on traffic depends on a text in duration; the number duration_min doesn't
  // count here.
  if (legs.length > 0) return trf('Schedules from {source}; live delays may differ', { source });
  const isTimed = view === 'route' && isText(recordOf(summary).duration);
  return joined(isTimed && tr('Without live traffic'), tr('© OpenStreetMap contributors'));
}
