/*
 * Checks drawings by measuring and comparing them in the page, without stored screenshots. The
 * wordmark's letters are measured against the edges of their own canvas, and the face's image
 * sources are compared between two states and two colour schemes.
 */
import { expect, test } from './gallery';

test('no letter of the wordmark touches the edge of its canvas, where it would be cut', async ({
  page,
  gallery,
}) => {
  await gallery.open('brand');
  const room = await page
    .getByRole('img', { name: 'Ruvo AI' })
    .locator('svg')
    .evaluateAll((drawings) =>
      drawings.flatMap((drawing) => {
        const { right, bottom } = drawing.getBoundingClientRect();
        return [...drawing.querySelectorAll('path')].map((part) => {
          const box = part.getBoundingClientRect();
          // The tighter of the two gaps, right and bottom. A letter that reaches past the canvas
          // gives a negative number, and the smallest gap of all letters decides.
          return Math.min(right - box.right, bottom - box.bottom);
        });
      }),
    );
  expect(Math.min(...room)).toBeGreaterThan(0.5);
});

test("the assistant's face shows what it is doing, by day and by night", async ({ page, gallery }) => {
  await gallery.open('mascot', { scheme: 'light' });
  const face = page.getByTestId('face');
  const pictures = face.locator('img');
  const shown = () => pictures.evaluateAll((images) => images.map((image) => image.getAttribute('src')));

  await expect(face).toHaveAccessibleName('Ruvo, idle');
  const idle = await shown();
  await page.getByRole('button', { name: 'thinking' }).click();
  await expect(face).toHaveAccessibleName('Ruvo, thinking');
  // The old picture fades out under the new one, then goes.
  await expect(pictures).toHaveCount(1);
  const thinking = await shown();
  expect(thinking).not.toEqual(idle);

  // Opening the page again starts it afresh, so 'thinking' has to be chosen once more before the
  // two schemes can be compared.
  await gallery.open('mascot', { scheme: 'dark' });
  await page.getByRole('button', { name: 'thinking' }).click();
  await expect(pictures).toHaveCount(1);
  expect(await shown()).not.toEqual(thinking);
});
