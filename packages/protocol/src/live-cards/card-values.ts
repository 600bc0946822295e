// What a card's inputs hold: choices, the fields of forms, the picks of a merge. Their ids are free words, "constructor"
// and "10" among them, so values live in maps, in the card's order.

import { asReadersOwn } from '../approvals/shown-command';
import { listOf, textOf } from '../values/json-record';
import type { CardSpec, DiffHunk, FormField } from './card-spec';
import { fieldBounds, holdsNumber, numberIn } from './number-fields';
import { shownValues } from './shown-values';
import type { HunkChoice } from './ui-words';
import { cardFields, entriesOf, walkNodes } from './walk-nodes';

/** By the ids of nodes and fields. */
export type CardValues = ReadonlyMap<string, unknown>;

/** What was picked for one conflict. A diff node's value is a map of these by the ids of its hunks. */
export type HunkPick = Exclude<HunkChoice, 'edit'> | { choice: 'edit'; lines: string[] };

/** What the card itself says. */
export function defaultValues({ body }: CardSpec): Map<string, unknown> {
  const values = new Map<string, unknown>();
  const add = (id: string | undefined, value: unknown) => {
    if (id !== undefined && value !== undefined) values.set(id, value);
  };
  walkNodes(body, (node) => {
    switch (node.type) {
      case 'choice':
      case 'compare':
      case 'checklist':
      case 'calendar_slots':
        return add(node.id, node.value);
      case 'form':
        for (const field of entriesOf(node.fields)) add(field.id, firstValue(field));
        return;
      case 'diff':
        return add(node.id, picksOf(entriesOf(node.hunks)));
    }
  });
  return values;
}

function firstValue(field: FormField): unknown {
  const isMoved = field.kind === 'slider' || field.kind === 'stepper';
  if (field.value === undefined && isMoved) return fieldBounds(field).min ?? 0;
  return typeof field.value === 'string' ? asReadersOwn(field.value) : field.value;
}

function picksOf(hunks: DiffHunk[]): ReadonlyMap<string, HunkPick> | undefined {
  const picked = hunks.flatMap(({ id, choice, lines }): [string, HunkPick][] => {
    if (!choice) return [];
    return [[id, choice === 'edit' ? { choice, lines: listOf(lines).map(textOf) } : choice]];
  });
  return picked.length > 0 ? new Map(picked) : undefined;
}

/**
 * What the card shows: its own values under those that somebody changed, and nothing that its inputs can't show. In a merge,
 * each conflict counts by itself.
 */
export function mergeValues(spec: CardSpec, edits: CardValues): Map<string, unknown> {
  const values = defaultValues(spec);
  for (const [id, value] of edits) {
    const own = values.get(id);
    values.set(id, own instanceof Map && value instanceof Map ? new Map([...own, ...value]) : value);
  }
  return shownValues(spec, values);
}

/** Whether a number that somebody typed could be another one where they live. */
export type IsUnclear = (typed: string) => boolean;

const isClear: IsUnclear = () => false;

/** The card's own words are as they are. */
export const isTypedUnclear = (field: FormField, value: unknown, isUnclear: IsUnclear) =>
  typeof value === 'string' && value !== field.value && isUnclear(value);

/** The values as they are sent: numbers that were typed become numbers, and texts lose the blanks at their ends. */
export function coerceValues(spec: CardSpec, values: CardValues, isUnclear = isClear): Map<string, unknown> {
  const sent = new Map(values);
  for (const field of cardFields(spec)) {
    if (sent.has(field.id)) sent.set(field.id, coerceValue(field, sent.get(field.id), isUnclear));
  }
  return sent;
}

export function coerceValue(field: FormField, value: unknown, isUnclear = isClear): unknown {
  if (holdsNumber(field)) return isTypedUnclear(field, value, isUnclear) ? value : (numberIn(value) ?? value);
  const isProse = field.kind === 'text' || field.kind === 'longtext';
  return isProse && typeof value === 'string' ? value.trim() : value;
}

/** As JSON. */
export function valuesText(values: CardValues): string {
  const members = [...values]
    .filter(([, value]) => value !== undefined)
    .map(([id, value]) => `${JSON.stringify(id)}:${printedValue(value)}`);
  return `{${members.join(',')}}`;
}

const printedValue = (value: unknown): string =>
  value instanceof Map ? valuesText(value) : JSON.stringify(value);

/** The longest JSON that a press takes along. */
const MAX_LENGTH = 6000;

/**
 * What a press takes along: all values, or, when those are too long, the ones that somebody changed, with a mark that
 * says so. Null when even these are too long: then nothing can be pressed before something is shortened.
 */
export function valuesToSend(spec: CardSpec, values: CardValues, isUnclear?: IsUnclear): CardValues | null {
  const all = coerceValues(spec, values, isUnclear);
  if (valuesText(all).length <= MAX_LENGTH) return all;
  const own = coerceValues(spec, mergeValues(spec, new Map()));
  const changed = [...all].filter(([id, value]) => printedValue(value) !== printedValue(own.get(id)));
  const sent = new Map<string, unknown>([...changed, ['truncated', true]]);
  return valuesText(sent).length <= MAX_LENGTH ? sent : null;
}
