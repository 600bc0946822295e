/*
 * Turns weather data into the words and icons that the card, its hours and its days share. One
 * table maps each condition to its name and icons, and the functions build short texts from it and
 * from the figures. Parts that are unknown are handed to joined as false or undefined rather than
 * as empty phrases.
 */
import type { WeatherCardData, WeatherDay, WeatherIcon } from '@ruvo/client/results/weather';
import { textOf } from '@ruvo/protocol/values/json-record';
import type { IconName } from '#/design/icons/Icon';
import { inOwnDigits } from '#/i18n/digits';
import { joined } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';

interface Condition {
  /**
   * The key for tr, not yet translated.
   */
  name: string;
  icon: IconName;
  /**
   * Set only where the sky looks different after dark. The others keep their icon day and night.
   */
  atNight?: IconName;
}

/**
 * Being a Record over WeatherIcon, it fails to compile when a condition is added there without an
 * entry here.
 */
export const CONDITIONS: Record<WeatherIcon, Condition> = {
  clear: { name: 'Clear', icon: 'sunny-outline', atNight: 'moon-outline' },
  partly: { name: 'Partly cloudy', icon: 'partly-sunny-outline', atNight: 'cloudy-night-outline' },
  cloudy: { name: 'Cloudy', icon: 'cloudy-outline' },
  fog: { name: 'Fog', icon: 'cloudy-outline' },
  drizzle: { name: 'Drizzle', icon: 'rainy-outline' },
  rain: { name: 'Rain', icon: 'rainy-outline' },
  showers: { name: 'Showers', icon: 'rainy-outline' },
  sleet: { name: 'Sleet', icon: 'snow-outline' },
  snow: { name: 'Snow', icon: 'snow-outline' },
  thunder: { name: 'Thunderstorms', icon: 'thunderstorm-outline' },
};

/**
 * Only a plain false means night. With undefined, as for whole days, the daytime icon stays. So
 * clear with false gives the moon, while rain with false has no atNight and falls through to its
 * usual icon.
 */
export const conditionIcon = (icon: WeatherIcon, isDay: unknown = true): IconName => {
  const condition = CONDITIONS[icon];
  return (isDay === false && condition.atNight) || condition.icon;
};

/**
 * Rounds to whole degrees: 23.6 becomes 24°, and -0.4 becomes 0°, since a template prints minus
 * zero without its sign.
 */
export const temperature = (degrees: number | undefined): string =>
  degrees === undefined ? '–' : inOwnDigits(`${Math.round(degrees)}°`);

/** "Cloudy · H 24° · L 16°". No line ends between a letter and its degrees. */
export const outlook = (icon: WeatherIcon, day: WeatherDay | undefined): string =>
  joined(
    tr(CONDITIONS[icon].name),
    day &&
      trf('H {hi} · L {lo}', { hi: temperature(day.hi), lo: temperature(day.lo) }).replace(
        / (?=[-–\p{N}])/gu,
        '\u00A0',
      ),
  );

export function facts({ current, units }: WeatherCardData): string {
  // Wind and humidity are checked against null, not for truth, so a calm 0 is still told. Without
  // a wind direction, the pattern would end in a space, which trim takes off.
  const { feels, wind, wind_dir, humidity } = current;
  return joined(
    feels !== undefined && trf('Feels like {temp}', { temp: temperature(feels) }),
    wind != null &&
      trf('Wind {speed} {unit} {dir}', {
        speed: inOwnDigits(String(wind)),
        unit: units.wind,
        dir: textOf(wind_dir),
      }).trim(),
    humidity != null && trf('Humidity {pct}%', { pct: inOwnDigits(String(humidity)) }),
  );
}

/**
 * The licence is only told along with a source's name.
 */
export const origin = ({ location, source }: WeatherCardData): string =>
  joined(
    location.approximate && tr('Based on your time zone'),
    textOf(source?.name) &&
      trf('Source: {name} ({license})', { name: textOf(source?.name), license: textOf(source?.license) }),
  );
