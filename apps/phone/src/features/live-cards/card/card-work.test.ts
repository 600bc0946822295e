/*
 * Checks the pure steps by which work on a card meets a new version: workOn decides whether it
 * moves on, shownEdits what stays in sight, refreshed what is carried over. Nothing is stored or
 * drawn here; each test builds its work from newWork and edited and compares the result.
 */
import type { CardSpec, FormField } from '@ruvo/protocol/live-cards/card-spec';
import { expect, test } from 'vitest';
import { edited, newWork, refreshed, shownEdits, workOn } from './card-work';

const values = (record: object) => new Map<string, unknown>(Object.entries(record));
const typed = (text: string) => edited(newWork(1), values({ name: text }));

const sent = { version: 1, edits: values({ name: 'Ann', city: 'Wien' }), message: 'Sent' };

test('a new version takes the place of one that nobody works on', () => {
  expect(workOn(undefined, 4)).toEqual(newWork(4));
  expect(workOn(newWork(1), 2).seen).toBe(2);
});

test('what was typed and not sent holds the version for which it was typed', () => {
  expect(workOn(typed('Ann'), 2)).toEqual(typed('Ann'));
});

test('what was sent stays in sight, under later changes, until a new version answers it', () => {
  const later = edited({ ...newWork(1), sent }, values({ city: 'Graz' }));
  expect(shownEdits(later, 1)).toEqual(values({ name: 'Ann', city: 'Graz' }));
  expect(shownEdits(later, 2)).toEqual(values({ city: 'Graz' }));
  // With no unsent edits the work moves on to version 2 but still carries what was sent for
  // version 1, which shownEdits then leaves out because the versions differ.
  expect(workOn({ ...newWork(1), sent }, 2)).toEqual({ ...newWork(2), sent });
});

test('what went along with a press that never arrived is as if it had not been sent', () => {
  // The expected work is back at version 1, the one the press was made for, with name and city as
  // plain edits. That holds even where the work had already moved on to version 2.
  const unsent = edited(newWork(1), sent.edits);
  expect(workOn({ ...newWork(1), sent }, 1, true)).toEqual(unsent);
  // Whatever came meanwhile.
  expect(workOn({ ...newWork(2), sent }, 2, true)).toEqual(unsent);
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
  // Three of these lose something: some keeps a without gone, list becomes empty, and merge drops
  // h2. Two vanish whole: no input is called gone, and news is now a toggle that has no use for a
  // text.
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
  // A single pick whose option is gone is dropped altogether, whereas a list of picks stays as an
  // empty list.
  expect(refreshed(edited(newWork(1), values({ one: 'gone' })), spec, 2).edits.size).toBe(0);
  // What a finished card shows is what became of it.
  expect(refreshed(typed('Ann'), { ...spec, done: true }, 2).edits.size).toBe(0);
});
