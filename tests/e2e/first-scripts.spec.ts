import { readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from './app';

/** A little more than there is: several small parts may join before somebody has to look. */
const LIMIT = 2_410_000;

const ADVICE = `
Every browser reads this much before its first picture. If a large part has joined, let it come later: as a \`lateScreen\`,
with \`lateModule\`, or with \`import()\` where it is first used. If the first picture needs it, raise the limit.
`;

test('nothing large joins the scripts that browsers wait for', ({ web }) => {
  const page = readFileSync(join(web, 'index.html'), 'utf8');
  const scripts = [...page.matchAll(/<script src="([^"]+)"/g)].map(([, path = '']) => path);
  const bytes = scripts.reduce((sum, path) => sum + statSync(join(web, path)).size, 0);
  expect(bytes, ADVICE).toBeLessThan(LIMIT);
});
