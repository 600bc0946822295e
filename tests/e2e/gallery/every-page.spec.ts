import { createRequire } from 'node:module';
import type { Page } from '@playwright/test';
import { expect, PAGE_NAMES, test } from './gallery';

const AXE = createRequire(import.meta.url).resolve('axe-core/axe.min.js');

// Tall enough to have whole pages in sight: axe passes over what would need scrolling.
test.use({ viewport: { width: 390, height: 2400 } });

// Placeholders are meant to be paler than the rule for texts allows.
const PLACEHOLDERS = ['#86868b', '#76767f'];

async function findings(page: Page): Promise<string[]> {
  await page.addScriptTag({ path: AXE });
  return page.evaluate(async (pale) => {
    const { axe } = window as unknown as { axe: typeof import('axe-core') };
    const { violations } = await axe.run(document, { resultTypes: ['violations'] });
    return violations.flatMap(({ id, nodes }) =>
      nodes
        .filter(({ any }) => !pale.includes(any[0]?.data?.fgColor))
        .map(({ html, failureSummary }) => `${id}: ${html} ${failureSummary}`),
    );
  }, PLACEHOLDERS);
}

/** Controls that a thumb would miss: their boxes, touch areas beyond them included, are under 44 points. */
const smallTargets = (page: Page) =>
  page.evaluate(() => {
    const controls = document.querySelectorAll<HTMLElement>(
      'button, input, textarea, [role=radio], [role=switch], [role=checkbox], [role=tab]',
    );
    return [...controls]
      .filter((control) => control.checkVisibility() && control.ariaDisabled !== 'true')
      .map((control) => {
        const boxes = [control, ...control.querySelectorAll('*')].map((part) => part.getBoundingClientRect());
        const width = Math.max(...boxes.map((box) => box.right)) - Math.min(...boxes.map((box) => box.left));
        const height = Math.max(...boxes.map((box) => box.bottom)) - Math.min(...boxes.map((box) => box.top));
        return { control: control.ariaLabel, width, height };
      })
      .filter(({ width, height }) => width < 43.5 || height < 43.5);
  });

/** Every colour on the page, element by element. */
const coloursOf = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('#root *')].map((element) => {
      const { color, backgroundColor, borderTopColor, boxShadow, fill, stroke } = getComputedStyle(element);
      const colours = [color, backgroundColor, borderTopColor, boxShadow, fill, stroke].join(' | ');
      return `${element.textContent?.slice(0, 40)}: ${colours.replace(/url\(.*?\)/g, 'gradient')}`;
    }),
  );

/** Texts that run out of the screen where nothing scrolls sideways. */
const cutTexts = (page: Page) =>
  page.evaluate(() => {
    const scrollsSideways = (element: Element | null): boolean =>
      element !== null &&
      (getComputedStyle(element).overflowX === 'auto' || scrollsSideways(element.parentElement));
    return [...document.querySelectorAll('[dir=auto]')]
      .filter((text) => {
        const { left, right } = text.getBoundingClientRect();
        return (left < 0 || right > innerWidth) && !scrollsSideways(text);
      })
      .map((text) => text.textContent);
  });

test('the gallery has pages', () => {
  expect(PAGE_NAMES).toContain('buttons');
});

for (const name of PAGE_NAMES) {
  test(`${name}: named, operable and large enough, in both schemes, right to left and enlarged`, async ({
    page,
    gallery,
  }) => {
    await page.emulateMedia({ colorScheme: 'light' });
    await gallery.open(name);
    expect.soft(await findings(page)).toEqual([]);
    expect.soft(await smallTargets(page)).toEqual([]);

    await test.step('a switch in place leaves no colour of the light scheme behind', async () => {
      await page.emulateMedia({ colorScheme: 'dark' });
      await expect(page.getByRole('button', { name: 'Dark', pressed: true })).toBeVisible();
      expect.soft(await findings(page)).toEqual([]);
      const switched = await coloursOf(page);
      await gallery.open(name);
      await expect(async () => expect(await coloursOf(page)).toEqual(switched)).toPass({ timeout: 3000 });
    });

    await gallery.open(name, { text: 2, rtl: 1 });
    expect.soft(await cutTexts(page)).toEqual([]);
  });
}

for (const [name, opener] of [
  ['sheets', 'A form'],
  ['menus', 'Actions'],
  ['dialogs', 'A question'],
] as const) {
  test(`what "${opener}" opens is named and operable too`, async ({ page, gallery }) => {
    await gallery.open(name);
    await page.getByRole('button', { name: opener }).click();
    await expect(page.getByRole('dialog')).toBeVisible();
    await expect.poll(() => findings(page)).toEqual([]);
  });
}
