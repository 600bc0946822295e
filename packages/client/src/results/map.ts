/*
 * Reads a route or a list of places from an unchecked result into what a map card draws. `mapOf`
 * filters the line first, because the markers of a route are then moved to its ends. Without a
 * usable marker there is no card at all; any other bad member is dropped or replaced by itself.
 * Most data lies in the result's `card`, but the places lie beside it, and links are looked for in
 * both. Legs are kept only for routes, places only for the other view.
 */
import { isPlainRecord, type JsonRecord, listOf } from '@ruvo/protocol/values/json-record';
import { colorIn, isNumber, linkIn, numberIn, oneOf, recordsIn, textIn } from './card-fields';
import { cardOf } from './card-kind';
import { type Maneuver, maneuverOf } from './maneuver';

export const LEG_MODES = ['walk', 'bus', 'subway', 'tram', 'rail', 'ferry', 'cable', 'transit'] as const;
export type LegMode = (typeof LEG_MODES)[number];

/** Latitude and longitude in degrees. */
export type LatLon = readonly [lat: number, lon: number];

/**
 * `lat` and `lon` may differ from what was sent, once `onEndsOf` has moved the marker.
 */
export interface MapMarker {
  lat: number;
  lon: number;
  role: 'origin' | 'destination' | 'place';
  label: string;
  n?: number;
}

export interface MapStep {
  text: string;
  /**
   * 0 when no number was sent, so 0 can also mean unknown.
   */
  distance_m: number;
  m?: Maneuver;
}

export interface MapPlace {
  name: string;
  n: number;
  distance_km?: number;
  link?: string;
  appleLink?: string;
  address?: string;
  open_now?: boolean;
  hours_today?: string;
}

/** One means of travel on a way that takes several. */
export interface MapLeg {
  mode: LegMode;
  duration_min: number;
  from?: string;
  to?: string;
  depart?: string;
  arrive?: string;
  distance_m?: number;
  route?: string;
  name?: string;
  headsign?: string;
  agency?: string;
  color?: string;
  text_color?: string;
  stops?: number;
}

export interface MapCardData {
  view: 'route' | 'places';
  /**
   * Any text, unlike the mode of a leg, which must be one of `LEG_MODES`.
   */
  mode?: string;
  title?: string;
  markers: MapMarker[];
  line: LatLon[];
  bbox?: number[];
  summary?: JsonRecord;
  steps: MapStep[];
  link?: string;
  appleLink?: string;
  places: MapPlace[];
  legs: MapLeg[];
  source?: string;
}

/**
 * Counted after entries that aren't records have gone, so those use up no place.
 */
const PLACES_MAX = 12;

/** Null for a result that has nothing to show on a map. */
export function mapOf(result: unknown): MapCardData | null {
  const card = cardOf(result, 'map');
  // `ok` isn't looked at: a failed call that still brought a marker gets its map.
  if (!card || !isPlainRecord(result)) return null;
  // Bad points go before the ends are taken, or a marker could be put on one of them.
  const line = listOf(card.line).filter(isPoint);
  const markers = recordsIn(card.markers).flatMap(markerOf).map(onEndsOf(line));
  // A line alone isn't enough, however many points it has.
  if (markers.length === 0) return null;
  const isRoute = card.view === 'route';
  // An empty `places` array still wins over `results`.
  const places = Array.isArray(result.places) ? result.places : result.results;
  return {
    view: isRoute ? 'route' : 'places',
    mode: textIn(card.mode),
    title: textIn(card.title),
    markers,
    line,
    bbox: boxOf(card.bbox),
    summary: isPlainRecord(card.summary) ? card.summary : undefined,
    steps: recordsIn(card.steps).flatMap(({ text, distance_m, m }) =>
      typeof text === 'string' ? [{ text, distance_m: numberIn(distance_m) ?? 0, m: maneuverOf(m) }] : [],
    ),
    link: linkIn(card.link) ?? linkIn(result.link),
    appleLink: linkIn(card.apple_link) ?? linkIn(result.apple_link),
    places: isRoute ? [] : recordsIn(places).slice(0, PLACES_MAX).map(placeOf),
    legs: isRoute ? recordsIn(card.legs).flatMap(legOf) : [],
    source: textIn(card.source),
  };
}

/**
 * Looks at the first two members only, and not at whether they are possible degrees.
 */
const isPoint = (value: unknown): value is LatLon =>
  Array.isArray(value) && isNumber(value[0]) && isNumber(value[1]);

/**
 * All or nothing: three numbers, or four with one as text, give undefined.
 */
const boxOf = (value: unknown) =>
  Array.isArray(value) && value.length === 4 && value.every(isNumber) ? value : undefined;

/**
 * A marker needs both coordinates. An unknown role such as 'stop' becomes 'place', which also
 * keeps it from being moved.
 */
function markerOf({ lat, lon, role, label, n }: JsonRecord): MapMarker[] {
  if (!isNumber(lat) || !isNumber(lon)) return [];
  const known = oneOf(['origin', 'destination'], role) ?? 'place';
  return [{ lat, lon, role: known, label: textIn(label) ?? '', n: numberIn(n) }];
}

/** Puts the markers of a route where its line begins and ends: on the road, and not beside it. */
function onEndsOf(line: LatLon[]) {
  // Both are undefined for an empty line.
  const [first, last] = [line[0], line.at(-1)];
  return (marker: MapMarker): MapMarker => {
    const end = { origin: first, destination: last, place: undefined }[marker.role];
    // A line of one point would put origin and destination on the same spot, so then they stay
    // where they were sent.
    return end && line.length > 1 ? { ...marker, lat: end[0], lon: end[1] } : marker;
  };
}

/**
 * Without a name of its own, a place is called by the address up to the first comma: "12 Harbour
 * Street" from "12 Harbour Street, Porto". `n` starts at 1 and follows the order sent.
 */
const placeOf = (place: JsonRecord, index: number): MapPlace => ({
  name:
    [place.name, place.query, place.to].map(textIn).find(Boolean) ??
    textIn(place.address)?.split(',')[0] ??
    '',
  n: index + 1,
  distance_km: numberIn(place.distance_km) ?? numberIn(place.straight_line_km),
  link: linkIn(place.link),
  appleLink: linkIn(place.apple_link),
  address: textIn(place.address),
  open_now: typeof place.open_now === 'boolean' ? place.open_now : undefined,
  hours_today: textIn(place.hours_today),
});

/**
 * A leg needs only a known mode; a missing duration becomes 0. Colors must have six digits, so
 * '#fff' is left out.
 */
function legOf(leg: JsonRecord): MapLeg[] {
  const mode = oneOf(LEG_MODES, leg.mode);
  if (!mode) return [];
  return [
    {
      mode,
      duration_min: numberIn(leg.duration_min) ?? 0,
      from: textIn(leg.from),
      to: textIn(leg.to),
      depart: textIn(leg.depart),
      arrive: textIn(leg.arrive),
      distance_m: numberIn(leg.distance_m),
      route: textIn(leg.route),
      name: textIn(leg.name),
      headsign: textIn(leg.headsign),
      agency: textIn(leg.agency),
      color: colorIn(leg.color),
      text_color: colorIn(leg.text_color),
      stops: numberIn(leg.stops),
    },
  ];
}
