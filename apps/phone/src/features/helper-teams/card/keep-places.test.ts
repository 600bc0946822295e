/*
 * Pins down the order and indents that keepPlaces gives when a helper joins.
 */
import type { MemberRow } from '@ruvo/client/helper-teams/run-views';
import { expect, test } from 'vitest';
import { keepPlaces } from './keep-places';

const row = (id: string, parentId?: string) =>
  ({ member: { id, parentId }, indent: parentId ? 1 : 0 }) as MemberRow;
const shown = (rows: MemberRow[]) => rows.map(({ member, indent }) => '·'.repeat(indent) + member.id);

test('a helper that comes later moves none that can be stopped', () => {
  // With a and b shown before, a1 lands below b and loses its indent; a2 follows its sibling a1
  // and keeps it.
  const [a, a1, a2, b] = [row('a'), row('a1', 'a'), row('a2', 'a'), row('b')];
  expect(shown(keepPlaces([], [a, a1, b]))).toEqual(['a', '·a1', 'b']);
  expect(shown(keepPlaces(['a', 'b'], [a, a1, a2, b]))).toEqual(['a', 'b', 'a1', '·a2']);
});
