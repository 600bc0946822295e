import { trf } from '#/i18n/lookup';

/** "45 min", "1.5 h" */
export const minutesLabel = (minutes: number) =>
  minutes < 60
    ? trf('{n} min', { n: minutes })
    : trf('{n} h', { n: (minutes / 60).toLocaleString(undefined, { maximumFractionDigits: 2 }) });
