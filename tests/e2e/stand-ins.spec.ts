import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { buildBeside, expect, signIn, test } from './app';

/** Every stand-in says what it is in a text that begins so. */
const MARK = 'Stand-in for a ';

const holdsStandIns = (build: string) =>
  readdirSync(build, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.(?:js|hbc)$/.test(name))
    .some((name) => readFileSync(join(build, name)).includes(MARK));

test('what ships holds no stand-in', () => {
  expect(holdsStandIns(buildBeside('e2e'))).toBe(true);
  expect(holdsStandIns(buildBeside('web'))).toBe(false);
  expect(holdsStandIns(buildBeside('android'))).toBe(false);
});

test('without them a browser lets no computer in, allows none to act, and says so', async ({
  page,
  control,
}) => {
  const reason = "Do this in the Ruvo app: a browser can't check that it's you.";
  await signIn(page);
  await page.goto('/computers/pair');
  await expect(page.getByText(reason)).toBeVisible();
  await control.computerAsks({ computer: 'Studio', summary: 'Open Notes' });
  const asking = page.getByRole('dialog');
  await expect(asking).toContainText(reason);
  await asking.getByRole('button', { name: 'Decline' }).click();
  await expect(asking).toHaveCount(0);
});
