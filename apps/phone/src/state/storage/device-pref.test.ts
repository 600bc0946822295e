/*
 * Checks which value a devicePref holds while its stored one is still being read, and after a
 * choice or a reset.
 */
import '#/state/testing/mock-phone';
import { expect, test } from 'vitest';
import { keyValueStore } from '#/platform/key-value-store';
import { devicePref } from './device-pref';

test('a choice made before the stored one was read wins; a reset removes both', async () => {
  await keyValueStore.set('pref', '"stored"');
  const parse = (stored: unknown) => (typeof stored === 'string' ? stored : 'default');
  const read = devicePref('pref', parse);
  expect(read.get()).toBe('default');
  const chosen = devicePref('pref', parse);
  chosen.set('chosen');
  // Both reads began before the write, so `read` gets the old value, while isChosen makes `chosen`
  // ignore it.
  await Promise.all([read.ready, chosen.ready]);
  expect([read.get(), chosen.get()]).toEqual(['stored', 'chosen']);
  expect(await keyValueStore.get('pref')).toBe('"chosen"');
  await chosen.reset();
  expect([chosen.get(), await keyValueStore.get('pref')]).toEqual(['default', null]);
});
