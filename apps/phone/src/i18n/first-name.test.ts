/*
 * Checks which name, if any, a full name, a handle or an email address gives to greet with.
 */
import { expect, test } from 'vitest';
import { friendlyFirstName } from './first-name';

// "r.berg" splits into "r" and "berg"; the one-letter piece drops out, and the dot still lets
// "Berg" through. "robin" equals its address's local part but has no separator, so nothing is
// returned.
test.each([
  ['Robin Berg', 'robin@example.com', 'Robin'],
  ['  Ana-Maria Lopez', undefined, 'Ana-Maria'],
  ['Nguyễn Văn An', 'an@example.com', 'An'],
  ['ĐẶNG MAI'.normalize('NFD'), undefined, 'MAI'],
  ['An Nguyễn', undefined, 'An'],
  ['Lê', undefined, 'Lê'],
  ['Leo Berg', undefined, 'Leo'],
  ['김 민수', undefined, '김 민수'],
  ['山田 太郎', undefined, '山田 太郎'],
  ['robin', 'Robin@example.com', ''],
  ['robin', 'rb@example.com', 'robin'],
  ['robin.berg', 'robin.berg@example.com', 'Robin'],
  ['r.berg', undefined, 'Berg'],
  ['robin92', undefined, ''],
  ['robin@example.com', undefined, 'Robin'],
  ['ÉLODIE_R@example.com', undefined, 'Élodie'],
  ['_1_', undefined, ''],
  ['', 'robin@example.com', ''],
  [undefined, undefined, ''],
])('%j with %j is greeted as %j', (name, email, first) => expect(friendlyFirstName(name, email)).toBe(first));
