/*
 * Walks the drawer's module-wide state through two presses in a row.
 */
import { expect, test } from 'vitest';
import { closeDrawer, drawerIsThere, isDrawerOpen, openDrawer } from './drawer-open';

test('who presses before the drawer is there gets it as soon as it comes, unless they have gone on', () => {
  openDrawer();
  expect(isDrawerOpen()).toBe(false);
  const end = drawerIsThere();
  expect(isDrawerOpen()).toBe(true);
  // This also forgets the first press, so the second half starts afresh.
  end();
  expect(isDrawerOpen()).toBe(false);

  openDrawer();
  closeDrawer();
  drawerIsThere();
  expect(isDrawerOpen()).toBe(false);
});
