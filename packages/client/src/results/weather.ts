/*
 * Turns the untyped result of a weather call into the shape a card can draw. weatherOf first
 * requires a record with location and current in it, then builds each part anew from checked
 * fields, so a bad optional value costs only itself and not the card. Hours without a text time
 * and days without a text date are left out, as they couldn't be placed.
 */
import { isPlainRecord, type JsonRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { numberIn, oneOf, recordsIn, textIn } from './card-fields';

/**
 * The one list behind both the WeatherIcon type and the check in iconOf: a name added here is
 * accepted by both.
 */
export const WX_ICONS = [
  'clear',
  'partly',
  'cloudy',
  'fog',
  'drizzle',
  'rain',
  'showers',
  'sleet',
  'snow',
  'thunder',
] as const;
export type WeatherIcon = (typeof WX_ICONS)[number];

/** Now or an hour. Whatever else the service sent stays on it. */
interface WeatherMoment extends JsonRecord {
  icon: WeatherIcon;
  temp?: number;
}

export interface WeatherHour extends WeatherMoment {
  /** By the clocks of the place. */
  time: string;
}

export interface WeatherDay extends JsonRecord {
  date: string;
  icon: WeatherIcon;
  hi?: number;
  lo?: number;
}

export interface WeatherCardData {
  location: {
    name: string;
    lat: number;
    lon: number;
    source?: string;
    /** Taken from the user's time zone. */
    approximate: boolean;
  };
  units: { temp: string; wind: string; precip: string };
  current: WeatherMoment & { feels?: number };
  hourly: WeatherHour[];
  daily: WeatherDay[];
  source?: JsonRecord;
  /** The day that the user asked about. */
  focusDate?: string;
  /** Offer to share where the device is. */
  askLocation: boolean;
}

/**
 * An icon name outside the list, or none, becomes "cloudy", so the icon is always one of WX_ICONS.
 */
const iconOf = (value: unknown) => oneOf(WX_ICONS, value) ?? 'cloudy';

/** Null for a result that tells of no weather. */
export function weatherOf(result: unknown): WeatherCardData | null {
  // Only an explicit false counts as failure; a result without "ok" goes on to the next checks.
  if (!isPlainRecord(result) || result.ok === false) return null;
  const { location, current, source } = result;
  if (!isPlainRecord(location) || !isPlainRecord(current)) return null;
  const units = recordOf(result.units);
  const card = recordOf(result.card);
  // The defaults step in where numberIn gives undefined. The numbers also name a nameless place:
  // 52.5 and 13.4 become "52.50, 13.40".
  const { lat = 0, lon = 0 } = { lat: numberIn(location.lat), lon: numberIn(location.lon) };
  // In the spreads below, the checked fields come after the raw ones and replace them. The other
  // way round, a "temp" of the wrong type would get through.
  return {
    location: {
      name: textIn(location.name) ?? `${lat.toFixed(2)}, ${lon.toFixed(2)}`,
      lat,
      lon,
      source: textIn(location.source),
      approximate: location.approximate === true,
    },
    units: {
      temp: textIn(units.temp) ?? '°',
      wind: textIn(units.wind) ?? '',
      precip: textIn(units.precip) ?? '',
    },
    current: {
      ...current,
      icon: iconOf(current.icon),
      temp: numberIn(current.temp),
      feels: numberIn(current.feels),
    },
    hourly: recordsIn(result.hourly).flatMap((hour) =>
      typeof hour.time === 'string'
        ? [{ ...hour, time: hour.time, icon: iconOf(hour.icon), temp: numberIn(hour.temp) }]
        : [],
    ),
    daily: recordsIn(result.daily).flatMap((day) =>
      typeof day.date === 'string'
        ? [{ ...day, date: day.date, icon: iconOf(day.icon), hi: numberIn(day.hi), lo: numberIn(day.lo) }]
        : [],
    ),
    source: isPlainRecord(source) ? source : undefined,
    focusDate: textIn(card.date),
    askLocation: card.ask_location === true,
  };
}
