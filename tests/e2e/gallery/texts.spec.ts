/*
 * Opens the `texts` page in Arabic and checks that the layout turns right to left while code and
 * untranslated text keep their own form.
 */
import { expect, test } from './gallery';

test('the interface speaks the reader’s language, and people’s words stay as they wrote them', async ({
  page,
  gallery,
}) => {
  await gallery.open('texts', { language: 'ar' });
  await expect(page.getByRole('main')).toHaveAttribute('dir', 'rtl');
  await expect(page.getByText('Settings', { exact: true })).toHaveCount(1);
  await expect(page.getByTestId('mixed')).toHaveText(/^\S.* or Travel$/);
  await expect(page.getByText('if (None) return True  // Notes')).toBeVisible();
  await expect(page.getByText('A message runs its own way')).toHaveCSS('text-align', 'left');
  await expect(page.getByText('Settings', { exact: true })).toHaveCSS('text-align', 'right');
  // A list must match in number too, so just one text may be marked English.
  await expect(page.locator('[lang=en]')).toHaveText(['Nobody has translated this.']);
});
