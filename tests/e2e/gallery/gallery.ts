import { readFileSync } from 'node:fs';
import { test as base, expect, type Page } from '@playwright/test';

export { expect };

const LIST = new URL('../../../apps/phone/src/gallery/pages.ts', import.meta.url);

/** All pages by name, with the titles above them, read from the gallery's own list. */
export const PAGES = new Map(
  [...readFileSync(LIST, 'utf8').matchAll(/^ {2}\['([\w-]+)', \{ title: '([^']+)'/gm)].map(
    ([, name = '', title = '']) => [name, title],
  ),
);

interface Shown {
  scheme?: 'light' | 'dark';
  language?: string;
  rtl?: 1;
  text?: number;
  /** Points that an on-screen keyboard covers while a field has the focus. */
  keyboard?: number;
}

const titleOf = (page: Page) => page.getByRole('heading', { level: 1 }).first();

export async function load(page: Page, name: string, shown: Shown = {}) {
  const address = process.env.GALLERY_URL;
  if (!address) throw new Error('GALLERY_URL must hold the address of the built gallery.');
  const settings = new URLSearchParams(Object.entries(shown).map(([key, value]) => [key, String(value)]));
  await page.goto(`${address}/${name}?${settings}`);
  await expect(titleOf(page)).toBeVisible();
  await page.evaluate(() => document.fonts.ready);
}

/** Goes to another page of a gallery that is already open: many times faster than loading it. */
export async function turnTo(page: Page, name: string) {
  await page.evaluate((path) => {
    history.pushState(null, '', path);
    dispatchEvent(new PopStateEvent('popstate'));
  }, `/${name}`);
  await expect(titleOf(page)).toHaveText(PAGES.get(name) ?? '');
}

interface Gallery {
  open: (name: string, shown?: Shown) => Promise<void>;
}

/** Opens pages of the design system's gallery. A page that throws fails its test. */
export const test = base.extend<{ gallery: Gallery }>({
  gallery: async ({ page }, use) => {
    const errors: Error[] = [];
    page.on('pageerror', (error) => errors.push(error));
    await use({ open: (name, shown) => load(page, name, shown) });
    expect(errors).toEqual([]);
  },
});
