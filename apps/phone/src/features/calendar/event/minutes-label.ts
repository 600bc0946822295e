import { trf } from '#/i18n/lookup';

/** "45 min", "1.5 h": in the digits in which the device writes times. */
export const minutesLabel = (minutes: number) =>
  minutes < 60
    ? trf('{n} min', { n: minutes.toLocaleString() })
    : trf('{n} h', { n: (minutes / 60).toLocaleString(undefined, { maximumFractionDigits: 2 }) });
