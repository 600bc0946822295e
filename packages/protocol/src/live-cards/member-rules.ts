// The rules of which the check of a card is made. Each looks at one member of an object and reports what is wrong with it.

import type { JsonRecord } from '../values/json-record';
import { type CardCheck, type CardError, isId, Place } from './card-check';
import { safeUiUrl } from './safe-ui-url';
import { UI_GLYPHS } from './ui-words';

export type Rule = (place: Place) => void;

export function applyRules(rules: readonly Rule[], place: Place): void {
  for (const rule of rules) rule(place);
}

/** Applies the rules only to some of the objects. */
export const when =
  (applies: (object: JsonRecord) => boolean, ...rules: Rule[]): Rule =>
  (place) => {
    if (applies(place.value)) applyRules(rules, place);
  };

export function checkText(card: CardCheck, path: string, value: unknown, max: number, required = true): void {
  if (value == null) {
    if (required) card.report('bad_schema', path, `${path.slice(path.lastIndexOf('.') + 1)} is required`);
  } else if (typeof value !== 'string') {
    card.report('bad_schema', path, 'must be a string');
  } else {
    if (required && value.trim() === '') card.report('bad_schema', path, 'must not be empty');
    if (value.length > max) {
      card.report('text_too_long', path, `at most ${max} characters (got ${value.length})`);
    }
  }
}

export const text =
  (member: string, max: number): Rule =>
  (place) =>
    checkText(place.card, place.pathOf(member), place.value[member], max);

export const optionalText =
  (member: string, max: number): Rule =>
  (place) =>
    checkText(place.card, place.pathOf(member), place.value[member], max, false);

/** What a member must pass, with the whole object at hand, and what is reported otherwise. */
type Test = [
  passes: (value: unknown, object: JsonRecord) => boolean,
  message: string,
  code?: CardError['code'],
];

export const must =
  (member: string, ...[passes, message, code = 'bad_value']: Test): Rule =>
  (place) => {
    if (!passes(place.value[member], place.value)) place.report(code, member, message);
  };

/** Applies the rule only where the member is. */
export const optional =
  (member: string, rule: Rule): Rule =>
  (place) => {
    if (place.value[member] !== undefined) rule(place);
  };

export const isNumber = (value: unknown): value is number => Number.isFinite(value);
export const isAboveZero = (value: unknown): value is number => isNumber(value) && value > 0;

/** The same for a member that may be missing. */
export const mustIfThere = (member: string, ...test: Test) => optional(member, must(member, ...test));

const isAmong = (words: readonly unknown[]) => (value: unknown) => words.includes(value);

export const word = (member: string, words: readonly string[]) =>
  must(
    member,
    isAmong(words),
    `${member} must be ${words.slice(0, -1).join(', ')} or ${words[words.length - 1]}`,
  );

export const oneOf = (member: string, words: readonly string[]) =>
  must(member, isAmong(words), `${member} must be one of ${words.join(', ')}`);

export const optionalWord = (member: string, words: readonly string[]) =>
  optional(member, word(member, words));

export const glyph = (member: string) => optional(member, oneOf(member, UI_GLYPHS));

export const url = (member: string) =>
  must(member, safeUiUrl, `${member} must be an https: URL or a ruvo-file:<id> ref`, 'bad_url');

export const optionalUrl = (member: string) => optional(member, url(member));

/** How many entries a list may have: the most, or the least and the most. */
export type Size = number | readonly [min: number, max: number];

const rangeOf = (size: Size) => (typeof size === 'number' ? ([1, size] as const) : size);

/** The entries that are checked: none when there are too few, and the first ones when there are too many. */
export function entriesIn(object: JsonRecord, member: string, size: Size): unknown[] {
  const [min, max] = rangeOf(size);
  const list = object[member];
  return Array.isArray(list) && list.length >= min ? list.slice(0, max) : [];
}

/** The same, with a report when there are too few or too many. */
export function checkEntries(place: Place, member: string, size: Size): unknown[] {
  const [min, max] = rangeOf(size);
  const entries = entriesIn(place.value, member, size);
  if (entries.length < min) {
    place.report('bad_schema', member, `${member} must be an array with at least ${min} item(s)`);
  } else if ((place.value[member] as unknown[]).length > max) {
    place.report('too_many', member, `at most ${max} items`);
  }
  return entries;
}

/** A list of objects, each with these rules. */
export const list =
  (member: string, size: Size, ...rules: Rule[]): Rule =>
  (place) => {
    for (const entry of placesIn(place, member, size)) applyRules(rules, entry);
  };

/** The same, but all ids are checked before anything else. */
export const listWithIds =
  (id: Rule, member: string, size: Size, ...rules: Rule[]): Rule =>
  (place) => {
    const entries = placesIn(place, member, size);
    for (const entry of entries) id(entry);
    for (const entry of entries) applyRules(rules, entry);
  };

function placesIn(place: Place, member: string, size: Size): Place[] {
  const siblings = new Set();
  const path = place.pathOf(member);
  return checkEntries(place, member, size).map(
    (entry, index) => new Place(place.card, entry, `${path}[${index}]`, place.depth, siblings),
  );
}

/** An id that no other entry of the list has. */
export const uniqueId =
  (message: string): Rule =>
  (place) => {
    const { id } = place.value;
    if (isId(id) && !place.siblings.has(id)) place.siblings.add(id);
    else place.report('bad_value', 'id', message);
  };

/** A list of texts. */
export const texts =
  (member: string, size: Size, max: number): Rule =>
  (place) => {
    const path = place.pathOf(member);
    checkEntries(place, member, size).forEach((entry, index) => {
      checkText(place.card, `${path}[${index}]`, entry, max);
    });
  };

/** The id of a node or field: only one of them in the whole card may have it. */
export const cardId = optional('id', (place) => {
  const { id } = place.value;
  const { ids } = place.card;
  if (ids.has(id)) place.report('duplicate_id', 'id', `id "${id}" is used twice`);
  else if (isId(id)) ids.add(id);
  else place.report('bad_value', 'id', 'ids are 1-40 chars of letters, digits, _ . : -');
});
