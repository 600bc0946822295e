/*
 * Works through interactive cards as a user would and compares the text in the `sent` element with
 * the exact message expected, or with 'Nothing sent'. The cases cover held buttons, form limits,
 * web pictures, radio options and merge conflicts. Several of them put a new card version or a
 * reload in the middle, to show which input survives it and which is dropped. Picture requests are
 * answered or aborted by a route set before the page opens, so these tests need no outside host.
 */
import type { Page } from '@playwright/test';
import { lookAt } from '../look-at';
import { expect, test } from './gallery';

const sent = (page: Page) => page.getByTestId('sent');
const button = (page: Page, name: string) => page.getByRole('button', { name }).first();

/**
 * Hovers first because `mouse.down` acts wherever the pointer is. The button stays down for 1200
 * ms, long enough for the hold to count: with an empty name it brings up 'Name: Required', and
 * with a filled form it sends.
 */
async function hold(page: Page) {
  await lookAt(button(page, 'Hold to cancel'));
  await button(page, 'Hold to cancel').hover();
  await page.mouse.down();
  await page.waitForTimeout(1200);
  await page.mouse.up();
}

test('what must be held is never sent by a tap, nor without what it needs', async ({ page, gallery }) => {
  await gallery.open('card-states');
  // A click presses and releases at once. Together with the hold after it, which fails on the
  // empty name, it must leave 'Nothing sent' in place.
  await button(page, 'Hold to cancel').click();
  await hold(page);
  await expect(page.getByText('Name: Required')).toBeVisible();
  await expect(sent(page)).toHaveText('Nothing sent');

  await page.getByRole('textbox', { name: 'Name' }).fill('Ann');
  // The limit is tried from both sides: 5 brings up 'At least 6', and 6 itself is accepted. It is
  // typed as text but expected in the message as the number 6.
  await page.getByRole('textbox', { name: 'Age' }).fill('5');
  await expect(page.getByText('At least 6')).toBeVisible();
  await page.getByRole('textbox', { name: 'Age' }).fill('6');
  // Saturday is ticked before Friday, yet the message lists friday first, so the order of the
  // clicks must not show in what is sent.
  await page.getByRole('checkbox', { name: 'Saturday' }).click();
  await page.getByRole('checkbox', { name: 'Friday' }).click();
  await expect(page.getByText('Required', { exact: true })).toHaveCount(0);
  await hold(page);
  await expect(sent(page)).toHaveText(
    '[card chat v1] user pressed "Hold to cancel" (cancel) with {"name":"Ann","age":6,"days":["friday","saturday"]}',
  );
});

test('a hold ends with the version for which it began', async ({ page, gallery }) => {
  await gallery.open('card-states');
  await lookAt(button(page, 'Hold to cancel'));
  await button(page, 'Hold to cancel').hover();
  await page.mouse.down();
  // The mouse is still down on the other button. A real click would move the pointer away and
  // release it, which would end the hold by itself; a dispatched event changes the version and
  // leaves the press alone.
  await button(page, 'New version').dispatchEvent('click');
  await expect(page.getByText('Version 2')).toBeVisible();
  // As long as in `hold`, so a press that outlived the version change would complete here and
  // bring up 'Name: Required'. That message staying away is the proof that the hold ended.
  await page.waitForTimeout(1200);
  await page.mouse.up();
  await expect(page.getByText('Name: Required')).toHaveCount(0);
});

test('a press during a reply says why it isn’t sent', async ({ page, gallery }) => {
  await gallery.open('card-states');
  await button(page, 'Begin a reply').click();
  await button(page, 'Later').click();
  await expect(page.getByTestId('toast')).toContainText('Wait for Ruvo to finish');
  await expect(sent(page)).toHaveText('Nothing sent');
});

test('a card’s pictures from the web load when somebody asks for one, and are there after a restart', async ({
  page,
  gallery,
}) => {
  const loaded: string[] = [];
  // Set before the page opens, so that even the earliest request is recorded. Each one is answered
  // with a local image, whatever its address says.
  await page.route('https://*.example/**', (route) => {
    loaded.push(route.request().url());
    return route.fulfill({ path: 'apps/phone/src/assets/icons/icon.png' });
  });
  await gallery.open('live-cards');
  await expect(button(page, 'Show picture. pictures.nj.example')).toBeVisible();
  const picture = button(page, 'Show pictures. The dining car. pictures.nj.example');
  await picture.scrollIntoViewIfNeeded();
  // Checked after scrolling, so that loading a picture merely because it came into view would fail
  // too.
  expect(loaded).toEqual([]);
  await picture.click();
  const shown = ['The dining car', 'The bar'].map((name) => page.getByRole('img', { name }));
  for (const one of shown) await expect(one).toBeVisible();
  // One click must bring both pictures. They may arrive in either order, hence the sort, and not
  // at once, hence the poll.
  await expect
    .poll(() => loaded.sort())
    .toEqual(['https://pictures.nj.example/bar.jpg', 'https://pictures.nj.example/car.jpg']);
  await page.reload();
  for (const one of shown) await expect(one).toBeVisible();
  // The consent that outlived the reload covers the two pictures above, but not this one, which
  // still waits to be asked for.
  await expect(button(page, 'Show picture. pictures.nj.example')).toBeVisible();
});

test('a picture that is tried again brings no other', async ({ page, gallery }) => {
  const car = 'https://pictures.nj.example/car.jpg';
  await page.route('https://*.example/**', (route) => route.abort());
  // Runs before the page's own scripts and marks the car picture as already opened. The page
  // therefore tries it without a click, and the aborted route turns its button into 'Not available
  // yet'.
  await page.addInitScript(
    (opened) => localStorage.setItem('ruvo.pictures.v1', opened),
    JSON.stringify([car]),
  );
  await gallery.open('live-cards');
  const bar = button(page, 'Show picture. The bar. pictures.nj.example');
  await lookAt(bar);
  // Waiting starts before the click; otherwise the request could have gone out before anything
  // listened for it.
  const again = page.waitForRequest(car);
  await button(page, 'Not available yet. The dining car. pictures.nj.example').click();
  await again;
  await expect(bar).toBeVisible();
});

test('keys that only lead past an option don’t send it', async ({ page, gallery }) => {
  await gallery.open('live-cards');
  const option = (name: string) => page.getByRole('radio', { name });
  await option('Night train').focus();
  // The arrow may move about but must not choose, since choosing here sends. Space further down is
  // what chooses, and Night train is then disabled.
  await page.keyboard.press('ArrowDown');
  await expect(option('Day train')).not.toBeChecked();
  // The link stands between the two, and can be reached.
  await page.keyboard.press('Tab');
  await expect(page.getByRole('link', { name: 'nj.example', exact: true })).toBeFocused();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Space');
  await expect(option('Day train')).toBeChecked();
  await expect(option('Night train')).toBeDisabled();
});

test('what is written last for a settled conflict is what is sent', async ({ page, gallery }) => {
  await gallery.open('merges');
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await page.getByRole('button', { name: 'next-departure.ts' }).click();
  await press('Keep mine, 4');
  // Conflict 4 already has an answer, 'mine'. The edit made afterwards has to replace it, so the
  // message says 'edit' with the new line.
  await press('Edit, 4');
  await page.getByRole('textbox', { name: 'Edit 4' }).fill('const BERTHS = 4;');
  await press('Done');
  await page.getByRole('button', { name: 'Apply' }).first().click();
  await expect(sent(page)).toContainText('"BERTHS":{"choice":"edit","lines":["const BERTHS = 4;"]}');
});

test('what is written for a conflict stays until it is saved or given up', async ({ page, gallery }) => {
  await gallery.open('merges');
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const open = () => page.getByRole('button', { name: 'next-departure.ts' }).click();
  const editor = page.getByRole('textbox', { name: 'Edit 2' });

  await open();
  await press('Keep mine, 4');
  await press('Edit, 2');
  await expect(editor).toBeFocused();
  await expect(editor).toHaveValue("import { delay } from './delay';");
  await editor.fill('import { wait } from "./wait";\n');
  // Closes the dialog without saving. The text then has to outlast scrolling away, coming back and
  // a new card version before the editor shows it again.
  await press('Done');
  await press('Scroll away');
  await press('Come back');
  await press('New version');

  await open();
  await expect(editor).toHaveValue('import { wait } from "./wait";\n');
  // Conflict 5 can't be answered when the dialog reopens; its buttons are used after Refresh.
  await expect(page.getByRole('button', { name: 'Keep mine, 5' })).toHaveCount(0);
  await page.getByRole('dialog').getByRole('button', { name: 'Refresh' }).click();
  // The text was written with a line break at its end, but the message holds a single line,
  // without an empty one after it.
  await press('Save, 2');
  await press('Keep both, 5');
  // 'Both' is replaced by 'theirs' before anything is sent, so 'both' must not appear in the
  // message.
  await press('Change, 5');
  await press('Keep theirs, 5');
  await expect(page.getByText('4 of 10 resolved').first()).toBeVisible();
  await press('Done');
  await page.getByRole('button', { name: 'Apply' }).first().click();
  // Version 2 is named although conflict 4 was answered under the first one: BERTHS keeps its
  // 'ours' across the change. With four conflicts of ten resolved, the message has four entries
  // and leaves the open ones out.
  await expect(sent(page)).toHaveText(
    '[card ten v2] user pressed "Apply" (apply) with {"merge":{"address":"theirs","BERTHS":"ours",' +
      '"gone":{"choice":"edit","lines":["import { wait } from \\"./wait\\";"]},"BICYCLES":"theirs"}}',
  );
});
