// What runs before the first picture makes every start slower. `first-modules.txt` lists it, a line for each folder.
import { readFileSync, writeFileSync } from 'node:fs';
import { basename, dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { expect, signIn, test } from './app';
import { bundledModules } from './device/modules';

const LIST = fileURLToPath(new URL('first-modules.txt', import.meta.url));

const ADVICE = `
These modules run before the first picture now. A module runs when something of it is first used: use them later.
If the start needs them, add them to the list:

    npx playwright test --config tests/phone first-modules -u
`;

/**
 * Turns a line like `src/chat: list.ts row.ts` into `src/chat/list.ts` and `src/chat/row.ts`, the
 * form in which the bundle names its modules.
 */
function readList(): Set<string> {
  const lines = readFileSync(LIST, 'utf8').trim().split('\n');
  return new Set(
    lines.flatMap((line) => {
      const [folder, ...files] = line.split(/:? /);
      return files.map((file) => `${folder}/${file}`);
    }),
  );
}

/**
 * The counterpart of `readList`. Folders and files are sorted, so the same modules give the same
 * text in whatever order they ran.
 */
function writeList(names: string[]) {
  const folders = [...new Set(names.map(dirname))].sort();
  const lines = folders.map((folder) => {
    const files = names.filter((name) => dirname(name) === folder).map((name) => basename(name));
    return `${folder}: ${files.sort().join(' ')}\n`;
  });
  writeFileSync(LIST, lines.join(''));
}

test('nothing joins the modules that run before the first picture', async ({ start, control }, testInfo) => {
  const former = start();
  await signIn(former);
  // The next start shows the chats as they were last known, before any answer comes.
  await expect.poll(async () => JSON.stringify((await former.kept()).items)).toContain('Lecture videos');
  // From here on the service stays silent, so the chats that the second start shows can only come
  // from what the first one kept.
  await control.fault({ kind: 'silence', on: '/', times: 1000 });
  const phone = start({ kept: await former.kill() });
  await phone.see('Lecture videos');
  const modules = bundledModules();
  // The phone gives bare numbers; those that the bundle doesn't know are dropped.
  const first = (await phone.firstModules()).flatMap((number) => {
    const module = modules.get(number);
    return module ? { number, ...module } : [];
  });
  // With `-u` the list is written before it is read below, so the same run already passes.
  if (testInfo.config.updateSnapshots === 'changed') writeList(first.map(({ name }) => name));

  const known = readList();
  const joined = first.flatMap(({ number, name }) => {
    if (known.has(name)) return [];
    // What joins only because another one does needs no word.
    const user = first.find((one) => known.has(one.name) && one.imports.includes(number));
    // If a listed module imports new A, and A imports new B, only A is reported, with the module
    // that uses it. B goes away together with A.
    return user ? `${name}, which ${user.name} uses` : [];
  });
  expect(joined, ADVICE).toEqual([]);
});
