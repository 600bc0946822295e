import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { buildBeside, expect, test } from './app';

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
