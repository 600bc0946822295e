import type { CardSpec, FormField } from '@ruvo/protocol/live-cards/card-spec';
import { expect, test } from 'vitest';
import { edited, newWork, refreshed, shownEdits, workOn } from './card-work';

const values = (record: object) => new Map<string, unknown>(Object.entries(record));
const typed = (text: string) => edited(newWork(1), values({ name: text }));

test('a new version takes the place of one that nobody works on', () => {
  expect(workOn(undefined, 4)).toEqual(newWork(4));
  expect(workOn(newWork(1), 2).seen).toBe(2);
});

test('what was typed and not sent holds the version for which it was typed', () => {
  expect(workOn(typed('Ann'), 2)).toEqual(typed('Ann'));
});

test('what was sent stays in sight, under later changes, until a new version answers it', () => {
  const press = { version: 1, actionId: 'send', at: 0, edits: values({ name: 'Ann', city: 'Wien' }) };
  const later = edited(newWork(1), values({ city: 'Graz' }));
  expect(shownEdits(later, press, 1)).toEqual(values({ name: 'Ann', city: 'Graz' }));
  expect(shownEdits(later, press, 2)).toEqual(values({ city: 'Graz' }));
});

const options = [{ id: 'a', label: 'A' }];
const field = (id: string, kind: FormField['kind']): FormField => ({ id, kind, label: id, options });
const spec = {
  body: [
    {
      type: 'section',
      children: [
        {
          type: 'form',
          fields: [field('name', 'text'), field('news', 'toggle'), field('some', 'multiselect')],
        },
        { type: 'choice', id: 'one', options },
        { type: 'checklist', id: 'list', items: options },
        { type: 'diff', id: 'merge', hunks: [{ id: 'h1' }] },
      ],
    },
  ],
} as unknown as CardSpec;

test('going on with a new version keeps every change that still has a place', () => {
  const changes = {
    name: 'Ann',
    some: ['a', 'gone'],
    one: 'a',
    list: ['gone'],
    merge: new Map([
      ['h1', 'ours'],
      ['h2', 'theirs'],
    ]),
    gone: 'Field',
    news: 'was a text',
  };
  const work = refreshed(edited(newWork(1), values(changes)), spec, 2);
  expect(work.seen).toBe(2);
  expect(Object.fromEntries(work.edits)).toEqual({
    name: 'Ann',
    some: ['a'],
    one: 'a',
    list: [],
    merge: new Map([['h1', 'ours']]),
  });
  expect(refreshed(edited(newWork(1), values({ one: 'gone' })), spec, 2).edits.size).toBe(0);
  // What a finished card shows is what became of it.
  expect(refreshed(typed('Ann'), { ...spec, done: true }, 2).edits.size).toBe(0);
});
