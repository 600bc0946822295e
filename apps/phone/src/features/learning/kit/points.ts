// Points in the reader's language.

import { trf, trn } from '#/i18n/lookup';
import { numberText } from '#/i18n/number-text';

/** As people write them: "2", "2.5", "0.33". */
export const pts = (points: number): string => numberText(toHundredth(points), { useGrouping: false });

const toHundredth = (points: number) => Math.round(points * 100) / 100;

/** Texts with a form for each count write it as English does: "2.5". */
const counted = (points: number, text: string) => text.replace(String(toHundredth(points)), pts(points));

/** "10 pts" */
export const ptsText = (points: number) =>
  counted(points, trn(toHundredth(points), 'one:{n} pt|other:{n} pts'));

/** "10 points" */
export const pointsText = (points: number) =>
  counted(points, trn(toHundredth(points), 'one:{n} point|other:{n} points'));

/** "7.5 of 10 points". Without a score nothing was judged yet. */
export const pointsOf = (score: number | null, max: number) =>
  counted(
    max,
    trn(toHundredth(max), 'one:{score} of {n} point|other:{score} of {n} points', {
      score: score === null ? '–' : pts(score),
    }),
  );

export const toTenth = (points: number | null) =>
  points === null ? '–' : numberText(Math.round(points * 10) / 10, { useGrouping: false });

/** What a class has reached. Empty while nothing is judged. */
export const averageText = (mean: number | null, points: number) =>
  mean !== null && trf('Average {score}/{points}', { score: toTenth(mean), points: pts(points) });
