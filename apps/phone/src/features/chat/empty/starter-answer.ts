import type { Starter } from '@ruvo/protocol/starters/catalog';
import { isRecord, isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { textOf } from '#/design/text/verbatim';
import { tr } from '#/i18n/lookup';

/** The built-in starters in the reader's language: they are sent as they are read. */
export const inReadersWords = (starters: Starter[]): Starter[] =>
  starters.map((starter) =>
    starter.i18n ? { ...starter, label: tr(starter.label), text: textOf(starter.text) } : starter,
  );

interface StarterAnswer {
  starters: Starter[];
  /** Newer ones are being thought of. */
  refreshing: boolean;
}

/** What the server suggests. */
export function readStarters(answer: unknown): StarterAnswer {
  const { starters, refreshing } = recordOf(answer);
  return { starters: inReadersWords(listOf(starters).filter(isStarter)), refreshing: refreshing === true };
}

/** The new ones, with those that were there before where they are: nothing moves under a finger. */
export function inTheirPlaces(shown: Starter[], next: Starter[]): Starter[] {
  const fresh = next.filter(({ key }) => shown.every((starter) => starter.key !== key));
  const placed = shown.map(({ key }) => next.find((starter) => starter.key === key) ?? fresh.shift());
  return [...placed, ...fresh].filter((starter) => starter !== undefined);
}

const isStarter = (value: unknown): value is Starter =>
  isRecord(value) && [value.key, value.label, value.text].every(isText) && isService(value.connect);

const isService = (connect: unknown) =>
  connect == null || (isRecord(connect) && [connect.id, connect.name].every(isText));
