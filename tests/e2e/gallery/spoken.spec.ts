/*
 * Opens each gallery page in the table and demands exactly one button for each spoken label.
 */
import { expect, test } from './gallery';

const SPOKEN = {
  buttons: ['Files. 6'],
  cards: ['Has news. New', 'Leads on. To its own page', 'Account. Ana Sousa'],
  'top-level': [/^Gmail.*2 minutes ago.*Connected$/],
  'work-kit': ['Atelier Norte. Connected, 3 changes this week'],
};

for (const [name, labels] of Object.entries(SPOKEN)) {
  test(`${name}: a control is spoken with all that is seen of it`, async ({ page, gallery }) => {
    await gallery.open(name);
    for (const label of labels) {
      // `exact` does nothing for a regular expression, whose own anchors must hold it.
      await expect(page.getByRole('button', { name: label, exact: true })).toHaveCount(1);
    }
  });
}
