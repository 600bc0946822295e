/*
 * Turns the day's counts into a short text, with one sentence for what was done and one for
 * approvals.
 */
import type { TodayDigest } from '@ruvo/client/transcript/day-digest';
import { comma, sentences } from '#/i18n/joined';
import { trf, trn } from '#/i18n/lookup';

type Counts = Pick<
  TodayDigest,
  'apps' | 'filesRead' | 'filesChanged' | 'commands' | 'approvedCount' | 'empty'
>;

/** The day in one or two sentences. */
export function headlineOf({
  apps,
  filesRead,
  filesChanged,
  commands,
  approvedCount,
  empty,
}: Counts): string {
  if (empty) return trf("Ruvo hasn't touched anything today.", {});
  const clauses = [
    [apps.length, 'one:used {n} app or site|other:used {n} apps and sites'],
    [filesRead.length, 'one:read {n} file|other:read {n} files'],
    [filesChanged.length, 'one:changed {n} file|other:changed {n} files'],
    [commands, 'one:ran {n} command|other:ran {n} commands'],
  ] as const;
  // Counts of zero yield an empty array, which `flatMap` drops.
  const done = clauses.flatMap(([count, words]) => (count > 0 ? trn(count, words) : []));
  // Taken off so that "and" comes before it: three clauses become "a, b and c", and a single one
  // stands alone. With none, `last` is undefined and the first sentence falls away.
  const last = done.pop();
  const things = done.length > 0 ? trf('{a} and {b}', { a: done.join(comma()), b: last ?? '' }) : last;
  const approved = 'one:You approved {n} action.|other:You approved {n} actions.';
  return sentences(
    things && trf('Today Ruvo {things}.', { things }),
    approvedCount > 0 && trn(approvedCount, approved),
  );
}
