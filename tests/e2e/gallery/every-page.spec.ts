import { createRequire } from 'node:module';
import type { Page } from '@playwright/test';
import { lookAt } from '../look-at';
import { test as base, expect, load, PAGES, turnTo } from './gallery';

const AXE = createRequire(import.meta.url).resolve('axe-core/axe.min.js');

/** The gallery opened in four ways. */
interface Views {
  light: Page;
  /** Opened in light, then switched to dark. */
  switched: Page;
  dark: Page;
  /** Right to left, in large text. */
  enlarged: Page;
  errors: Error[];
}

// Opened once for each worker: going to a page is much faster than loading it.
const test = base.extend<object, { views: Views }>({
  views: [
    async ({ browser }, use) => {
      // Tall enough for whole pages: axe skips what would need scrolling.
      const context = await browser.newContext({ viewport: { width: 390, height: 2400 } });
      const errors: Error[] = [];
      const view = async (colorScheme: 'light' | 'dark', shown: Parameters<typeof load>[2] = {}) => {
        const page = await context.newPage();
        page.on('pageerror', (error) => errors.push(error));
        await page.emulateMedia({ colorScheme });
        await load(page, '', shown);
        await page.addScriptTag({ path: AXE });
        return page;
      };
      const light = await view('light');
      const dark = await view('dark');
      const enlarged = await view('light', { rtl: 1, text: 2 });
      const switched = await view('light');
      await switched.emulateMedia({ colorScheme: 'dark' });
      await expect(switched.getByRole('button', { name: 'Dark', pressed: true })).toBeVisible();
      await use({ light, switched, dark, enlarged, errors });
      await context.close();
    },
    { scope: 'worker' },
  ],
});

// Placeholders are meant to be paler than the rule for texts allows.
const PLACEHOLDERS = ['#86868b', '#76767f'];

/** What the accessibility checker axe finds wrong with a page, by all of its rules or by those named. */
const findings = (page: Page, rules?: string[]): Promise<string[]> =>
  page.evaluate(
    async ({ pale, runOnly }) => {
      const { axe } = window as unknown as { axe: typeof import('axe-core') };
      // What still fades in is paler than it will be, and what fades out belongs nowhere.
      const isMoving = ({ effect }: Animation) =>
        effect?.getComputedTiming().endTime !== Number.POSITIVE_INFINITY;
      const moves = () => document.getAnimations().filter(isMoving);
      for (let moving = moves(); moving.length > 0; moving = moves()) {
        await Promise.allSettled(moving.map(({ finished }) => finished));
        await new Promise(requestAnimationFrame);
      }
      const { violations } = await axe.run(document, { resultTypes: ['violations'], runOnly });
      return violations.flatMap(({ id, nodes }) =>
        nodes
          .filter(({ any }) => !pale.includes(any[0]?.data?.fgColor))
          .map(({ html, failureSummary }) => `${id}: ${html} ${failureSummary}`),
      );
    },
    { pale: PLACEHOLDERS, runOnly: rules },
  );

/** Controls that a thumb would miss: their boxes, touch areas beyond them included, are under 44 points. */
const smallTargets = (page: Page) =>
  page.evaluate(() => {
    const controls = document.querySelectorAll<HTMLElement>(
      'button, input, textarea, [role=radio], [role=switch], [role=checkbox], [role=tab]',
    );
    return (
      [...controls]
        .filter((control) => control.checkVisibility() && control.ariaDisabled !== 'true')
        // What stands on a calendar's grid is as tall as its time is long.
        .filter((control) => !control.closest('[data-testid=time-grid]'))
        // A mark on somebody's page is as large as what it marks.
        .filter((control) => !control.closest('[data-testid=page-image]'))
        .map((control) => {
          const boxes = [control, ...control.querySelectorAll('*')].map((part) =>
            part.getBoundingClientRect(),
          );
          const width =
            Math.max(...boxes.map((box) => box.right)) - Math.min(...boxes.map((box) => box.left));
          const height =
            Math.max(...boxes.map((box) => box.bottom)) - Math.min(...boxes.map((box) => box.top));
          return { control: control.ariaLabel, width, height };
        })
        .filter(({ width, height }) => width < 43.5 || height < 43.5)
    );
  });

/** Every colour on the page, element by element. */
const coloursOf = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('#root *')].map((element) => {
      // The end of an arriving answer blinks.
      if (element.textContent === '\u200A|') return '';
      const { color, backgroundColor, borderTopColor, boxShadow, fill, stroke } = getComputedStyle(element);
      const colours = [color, backgroundColor, borderTopColor, boxShadow, fill, stroke].join(' | ');
      // Countdowns run on meanwhile.
      const text = element.textContent?.replace(/\d+:\d\d/g, 'm:ss').slice(0, 40);
      return `${text}: ${colours.replace(/url\(.*?\)/g, 'gradient')}`;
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

/** Short words that are broken in two, though they would fit on a line. */
const brokenWords = (page: Page) =>
  page.evaluate(() => {
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    const broken: string[] = [];
    const range = document.createRange();
    for (let text = texts.nextNode(); text; text = texts.nextNode()) {
      for (const { 0: word, index } of (text.textContent ?? '').matchAll(
        /(?<!\p{L})\p{L}{2,12}(?!\p{L})/gu,
      )) {
        range.setStart(text, index);
        range.setEnd(text, index + word.length);
        const tops = [...range.getClientRects()].map(({ top }) => Math.round(top));
        if (new Set(tops).size > 1) broken.push(word);
      }
    }
    return broken;
  });

test('the gallery has pages', () => {
  expect([...PAGES.keys()]).toContain('buttons');
});

for (const name of PAGES.keys()) {
  test(`${name}: named, operable and large enough, in both schemes, right to left and enlarged`, async ({
    views: { light, switched, dark, enlarged, errors },
  }) => {
    for (const view of [light, switched, dark, enlarged]) await turnTo(view, name);
    expect.soft(await findings(light)).toEqual([]);
    expect.soft(await smallTargets(light)).toEqual([]);
    expect.soft(await findings(switched, ['color-contrast'])).toEqual([]);
    await test.step('a switch in place leaves no colour of the light scheme behind', () =>
      expect(async () => expect(await coloursOf(switched)).toEqual(await coloursOf(dark))).toPass({
        timeout: 5000,
      }));
    // On a busy machine a page may still be sliding in.
    await expect.soft.poll(() => cutTexts(enlarged)).toEqual([]);
    expect.soft(await brokenWords(enlarged)).toEqual([]);
    expect(errors.splice(0)).toEqual([]);
  });
}

for (const [name, opener] of [
  ['sheets', 'A form'],
  ['menus', 'Actions'],
  ['dialogs', 'A question'],
  ['phone-requests', 'A long event'],
  ['first-steps', 'Somebody new'],
  ['first-steps', 'On a new phone'],
  ['reports', 'A problem'],
  ['browser-replay', 'A replay'],
] as const) {
  test(`what "${opener}" opens is named and operable too`, async ({ views: { light } }) => {
    await turnTo(light, name);
    await lookAt(light.getByRole('button', { name: opener }));
    await light.getByRole('button', { name: opener }).click();
    await expect(light.getByRole('dialog')).toBeVisible();
    await expect.poll(() => findings(light)).toEqual([]);
    // What comes uninvited stays until somebody could have read it.
    await expect(async () => {
      await light.keyboard.press('Escape');
      await expect(light.getByRole('dialog')).toHaveCount(0, { timeout: 500 });
    }).toPass();
  });
}
