/*
 * Checks that a patch made from a record takes any subset, adds no defaults and still applies each
 * field's own rules.
 */
import { expect, it } from 'vitest';
import { z } from 'zod';
import { partialPatch } from './partial-patch';

/**
 * The defaults sit at different depths: two wrapped around color, and one inside the nullable of
 * note.
 */
const patch = partialPatch(
  z.strictObject({
    title: z.string().min(1),
    color: z.string().trim().prefault(' red ').default('blue'),
    note: z.string().default('').nullable(),
  }),
);

it('accepts any subset and fills in nothing', () => {
  expect(patch.parse({})).toEqual({});
  // The record is strict but its patch isn't, so the unknown member is dropped and not refused.
  expect(patch.parse({ note: null, color: ' green ', other: 1 })).toEqual({ note: null, color: 'green' });
});

it('keeps the rules of each field', () => {
  expect(patch.safeParse({ title: '' }).success).toBe(false);
  expect(patch.safeParse({ title: null }).success).toBe(false);
});
