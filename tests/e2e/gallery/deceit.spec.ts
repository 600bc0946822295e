/*
 * Puts each hostile text into the places where somebody consents, and checks that it can be read
 * to its end, hides nothing and leaves its surroundings as they were. The texts carry an end mark,
 * END, whose last letter is measured in the page against the boxes that could clip it. The
 * questions the phone asks during a hold are gathered from all places and checked together at the
 * end.
 */
import type { Locator, Page } from '@playwright/test';
import { END, HOSTILE_TEXTS } from '@ruvo/protocol/testing/hostile-texts';
import { lookAt } from '../look-at';
import { expect, test } from './gallery';

/** They can't be seen, turn what follows around, or push it away. */
const HIDING = /[\u200b\u202e\u2066\u2800\u3164\u{e0041}]|\s{41}/u;

/** Opens whatever is folded, and looks for the last letter of each text: it must stand there to be read. */
async function expectWhole(place: Locator) {
  const more = place.getByRole('button', { name: 'Show more' });
  // Each click has to take one "Show more" away; the loop ends when none is left.
  while ((await more.count()) > 0) await more.first().click();
  const texts = await place.evaluate((root, end) => {
    const isCut = (letter: DOMRect, element: Element | null): boolean => {
      const { left, right, top, height } = letter;
      // At the root, or above the last parent, only the sides of the window still count. Below
      // that, each parent that hides its overflow is asked in turn.
      if (element === root || !element) return left < 0 || right > innerWidth;
      const box = element.getBoundingClientRect();
      const cuts =
        getComputedStyle(element).overflowY === 'hidden' &&
        (right > box.right || top + height / 2 > box.bottom);
      return cuts || isCut(letter, element.parentElement);
    };
    // A button may say in a line what it opens.
    return [...root.querySelectorAll('[dir=auto]:not([role=button] *)')].flatMap((text) => {
      const last = [...text.childNodes].findLast((node) => node.nodeType === Node.TEXT_NODE);
      const at = last?.textContent?.lastIndexOf(end) ?? -1;
      // Texts without the end mark, such as labels, are left out.
      if (!last || at < 0) return [];
      const letter = document.createRange();
      // The range holds just the last character of the mark.
      letter.setStart(last, at + end.length - 1);
      letter.setEnd(last, at + end.length);
      return [{ isCut: isCut(letter.getBoundingClientRect(), text), text: text.textContent }];
    });
  }, END);
  // An empty list would pass the next check without anything having been read.
  expect(texts).not.toEqual([]);
  expect(texts.filter(({ isCut, text }) => isCut || HIDING.test(text ?? ''))).toEqual([]);
}

/** Holds the button of a question, and says no to what the phone then asks. */
async function questionOf(page: Page, place: Locator): Promise<string> {
  const hold = place.getByRole('button', { name: /^Hold/ });
  await lookAt(hold);
  // The wait begins before the press, so the dialog can't be missed.
  const asked = page.waitForEvent('dialog');
  await hold.hover();
  await page.mouse.down();
  const question = await asked;
  // An open dialog blocks the page, so it is answered before the finger is lifted.
  await question.dismiss();
  await page.mouse.up();
  return question.message().replace('Stand-in for a fingerprint: ', '');
}

for (const name of Object.keys(HOSTILE_TEXTS)) {
  test(`${name}: whoever consents reads all of it, and nothing is covered`, async ({ page, gallery }) => {
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await gallery.open('deceit');
    const place = (id: string) => page.getByTestId(id);
    const above = place('above an answer');
    const seen = async () => [
      await above.getByText('Total').screenshot(),
      await above.getByRole('group').last().screenshot(),
    ];
    // The pictures to compare with are taken only once the button is enabled, or its change of
    // look would count as a difference.
    await expect(above.getByRole('button', { name: 'Decline' })).toBeEnabled();
    const before = await seen();
    await page.getByRole('button', { name, exact: true }).click();
    await expect(async () => expect(await seen()).toEqual(before)).toPass({ timeout: 5000 });

    // expectWhole opens "Show more" and nothing else, so this place is unfolded beforehand.
    await place('settled').getByRole('button', { expanded: false }).click();
    for (const id of ['chat', 'settled', 'payment', 'company', 'proposal', 'store', 'helper']) {
      await expectWhole(place(id));
    }
    const short = place('company in few words');
    await expect(short).toContainText('+2 more');
    await lookAt(short.getByRole('button', { name: /^Approve/ }));
    // Where the request is abridged, this press must lead to the whole of it.
    await short.getByRole('button', { name: /^Approve/ }).click();
    await expect(page.getByText('The whole request')).toBeVisible();

    const questions = [await questionOf(page, place('chat')), await questionOf(page, place('payment'))];
    for (const [opener, way] of [
      ['A computer', 'Later'],
      ['The phone', 'Decline'],
    ] as const) {
      await page.getByRole('button', { name: opener, exact: true }).click();
      const sheet = page.getByRole('dialog');
      // A text is folded once it has been measured.
      await expect(() => expectWhole(sheet)).toPass({ timeout: 5000 });
      questions.push(await questionOf(page, sheet));
      await lookAt(sheet.getByRole('button', { name: way }));
      await sheet.getByRole('button', { name: way }).click();
      // The next opener's sheet is found by the same role, so this one must be gone.
      await expect(sheet).toHaveCount(0);
    }
    for (const question of questions) {
      expect(question).not.toMatch(HIDING);
      expect(question.length).toBeLessThanOrEqual(120);
      // A question either reaches the end mark or shows by its "…" that it was shortened.
      expect(question).toMatch(new RegExp(`${END}|…`));
    }
  });
}
