import { expect, test } from './gallery';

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

  await gallery.open('mascot', { scheme: 'dark' });
  await page.getByRole('button', { name: 'thinking' }).click();
  await expect(pictures).toHaveCount(1);
  expect(await shown()).not.toEqual(thinking);
});
