import { readFileSync } from 'node:fs';
import { test as base, expect } from '@playwright/test';

export { expect };

const LIST = new URL('../../../apps/phone/src/gallery/pages.ts', import.meta.url);

/** The names of all pages, read from the gallery's own list. */
export const PAGE_NAMES = [...readFileSync(LIST, 'utf8').matchAll(/^ {2}\['([\w-]+)'/gm)].map(
  ([, name]) => name ?? '',
);

interface Shown {
  scheme?: 'light' | 'dark';
  language?: string;
  rtl?: 1;
  text?: number;
  /** Points that an on-screen keyboard covers while a field has the focus. */
  keyboard?: number;
}

interface Gallery {
  open: (name: string, shown?: Shown) => Promise<void>;
}

/** Opens pages of the design system's gallery. A page that throws fails its test. */
export const test = base.extend<{ gallery: Gallery }>({
  gallery: async ({ page }, use) => {
    const address = process.env.GALLERY_URL;
    if (!address) throw new Error('GALLERY_URL must hold the address of the built gallery.');
    const errors: Error[] = [];
    page.on('pageerror', (error) => errors.push(error));

    const open = async (name: string, shown: Shown = {}) => {
      const settings = new URLSearchParams(Object.entries(shown).map(([key, value]) => [key, String(value)]));
      await page.goto(`${address}/${name}?${settings}`);
      await expect(page.getByRole('heading', { level: 1 }).first()).toBeVisible();
      await page.evaluate(() => document.fonts.ready);
    };

    await use({ open });
    expect(errors).toEqual([]);
  },
});
